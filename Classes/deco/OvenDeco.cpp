#include "deco/OvenDeco.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "cookbook/CookBookInfoManager.h"
#include "shop/Shop.h"

namespace {

// Seen from the oven's tile, by its direction: where the chef stands.
constexpr Tile CHEF[4] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};

}  // namespace

void OvenDeco::Init() {
  chef = engine::make<ChefInfo>();
  chef->floor = floor;
  chef->oven = this;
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

FoodInfo* OvenDeco::getFoodInfo(int index) const {
  const CookingInfo* cooking = getCookingInfo(index);
  if (!cooking) return nullptr;
  return CookBookInfoManager::shown().getFoodInfoById(cooking->category, cooking->foodId, floor);
}

void OvenDeco::finishCooking(int index) {
  CookingInfo& cooking = *cookings[index];
  cooking.status = CookingInfo::DONE;
  if (FoodInfo* recipe = getFoodInfo(index)) recipe->addCookingCnt(&cooking, chef->getName());
  if (m_picture) m_kelpmoor->qtGraphics->setTwinkle(100, 100, m_picture);
  if (index == 0) setStatus(chef->status);
}
