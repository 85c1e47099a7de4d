#include "deco/OvenDeco.h"

#include "Kelpmoor.h"
#include "shop/Shop.h"

namespace {

// Seen from the oven's tile, by its direction: where the chef stands.
constexpr Tile CHEF[4] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};

}  // namespace

void OvenDeco::Init() {
  chef = engine::make<ChefInfo>();
  chef->floor = floor;
}

Tile OvenDeco::getChefPos() const {
  const Tile step = CHEF[direction % 4];
  return {tileX + step.x, tileY + step.y};
}

void OvenDeco::block() {
  const Tile stand = getChefPos();
  ItemInfo::block();
  if (Shop* shop = m_kelpmoor->getShop2()) shop->setMap(stand.y, stand.x, Shop::TAKEN);
}

void OvenDeco::unblock() {
  const Tile stand = getChefPos();
  ItemInfo::unblock();
  if (Shop* shop = m_kelpmoor->getShop2()) shop->setMap(stand.y, stand.x, Shop::FREE);
}

CookingInfo* OvenDeco::getCookingInfo(int index) const {
  return index >= 0 && index < static_cast<int>(cookings.size()) ? cookings[index].get() : nullptr;
}
