/*
 * Lets a pet's house stand on the floor's grid or outside along its two front edges. `isOut`
 * decides which: inside, the rules of `ItemInfo` hold, while outside the house has its own places
 * in the shop's pet house map, numbered by `getIndex`. `Init` has to run before a tap, which needs
 * the pet.
 */
#include "deco/PetHouse.h"

#include <algorithm>

#include "challenge/SkinPopup.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

namespace {

// Houses outside stand in front of the fence.
constexpr int OUTSIDE_Z = 820;

}  // namespace

void PetHouse::Init(Shop* shop) {
  pet = engine::make<PetInfo>(this);
  pet->shop = shop;
}

bool PetHouse::isOut(const Shop* shop) const {
  return tileX == -1 || tileY == shop->sizeV;
}

// With `sizeV` 10, the edge at tile x -1 has the places 0 to 10 and the other edge starts at 11. A
// house inside also gets 0, so ask `isOut` first.
int PetHouse::getIndex(const Shop* shop) const {
  if (tileX == -1) return tileY;
  return tileY == shop->sizeV ? tileX + shop->sizeV + 1 : 0;
}

// The order rises with tile y on one edge and falls with tile x on the other: with `sizeH` 12,
// tile x 0 gives 831 and tile x 11 gives 820.
int PetHouse::sortIndex() const {
  if (tileX == -1) return OUTSIDE_Z + 1 + tileY;
  if (tileY == m_ownerShop->sizeV) return OUTSIDE_Z - 1 + m_ownerShop->sizeH - tileX;
  return ItemInfo::sortIndex();
}

engine::Vec2 PetHouse::picturePosition() const {
  // A little away from the fence.
  constexpr engine::Vec2 step{6, -3};
  const engine::Vec2 place = ItemInfo::picturePosition();
  if (!isOut(m_ownerShop)) return place;
  return place + engine::Vec2{tileX == -1 ? -step.x : step.x, step.y};
}

engine::Rect PetHouse::touchBox() const {
  engine::Rect box = ItemInfo::touchBox();
  // Twice as wide around the same middle: x 10 and width 40 become x -10 and width 80.
  box.x -= box.width / 2;
  box.width *= 2;
  return box;
}

// --- Its place ---

void PetHouse::keepOnGrid() {
  const Shop* shop = getShop();
  if (!shop) return;
  // Unlike the floor's own tiles, -1 for x and `sizeV` for y are allowed, as these are the places
  // outside.
  tileX = std::clamp(tileX, -1, shop->sizeH - 1);
  tileY = std::clamp(tileY, 0, shop->sizeV);
}

bool PetHouse::canInstall() const {
  const Shop* shop = getShop();
  if (!shop || !isOut(shop)) return ItemInfo::canInstall();
  return shop->getPetHouseMap(getIndex(shop)) == Shop::FREE;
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

// --- Its pet ---

void PetHouse::itemClicked() {
  if (getShop()->restaurant->isOwn) {
    openPopup<SkinPopup>(this, engine::Callback<>(pet.get(), &PetInfo::upgradePetClicked));
  } else {
    pet->characterClicked();
  }
}
