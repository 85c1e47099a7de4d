#include "deco/PetHouse.h"

#include "shop/Shop.h"

namespace {

// Houses outside stand in front of the fence.
constexpr int OUTSIDE_Z = 820;

}  // namespace

void PetHouse::Init(Shop* shop) {
  pet = engine::make<PetInfo>();
  pet->shop = shop;
  pet->setId(itemId);
}

bool PetHouse::isOut(const Shop* shop) const {
  return tileX == -1 || tileY == shop->sizeV;
}

int PetHouse::getIndex(const Shop* shop) const {
  if (tileX == -1) return tileY;
  return tileY == shop->sizeV ? tileX + shop->sizeV + 1 : 0;
}

int PetHouse::sortIndex() const {
  if (tileX == -1) return OUTSIDE_Z + 1 + tileY;
  if (tileY == m_ownerShop->sizeV) return OUTSIDE_Z - 1 + m_ownerShop->sizeH - tileX;
  return ItemInfo::sortIndex();
}

void PetHouse::block() {
  mark(Shop::TAKEN);
}

void PetHouse::unblock() {
  mark(Shop::FREE);
}

void PetHouse::mark(int value) {
  Shop* shop = getShop();
  if (!shop) return;
  if (isOut(shop)) {
    shop->setPetHouseMap(getIndex(shop), value);
  } else {
    shop->setMap(tileY, tileX, value);
  }
}
