/*
 * Covers both plain floor tiles and the entrance, which share a class but not their rules. A plain
 * tile is entered only in the floor tile map, so it doesn't take the place of furniture in the
 * main map. The door is entered in both, slides along the two front edges instead of moving
 * freely, and keeps away from pet houses. Wherever it is put, the fence and the pet house map are
 * updated too.
 */
#include "deco/FloorTile.h"

#include <algorithm>
#include <cstdlib>

#include "character/manager/ManagerInfo.h"
#include "deco/PetHouse.h"
#include "shop/Shop.h"

namespace {

// Under the furniture, above the floor.
constexpr int BELOW_FURNITURE = 350;

}  // namespace

int FloorTile::sortIndex() const {
  return ItemInfo::sortIndex() - BELOW_FURNITURE;
}

void FloorTile::block() {
  Shop* shop = getShop();
  if (!shop) return;
  // What block() enters here, unblock() has to clear in the same maps, or canInstall would go on
  // refusing the tile.
  shop->setFloorTileMap(tileY, tileX, Shop::TAKEN);
  if (isDoor()) shop->setMap(tileY, tileX, Shop::DOOR_TILE);
}

void FloorTile::unblock() {
  Shop* shop = getShop();
  if (!shop) return;
  shop->setFloorTileMap(tileY, tileX, Shop::FREE);
  if (isDoor()) shop->setMap(tileY, tileX, Shop::FREE);
}

// --- Pictures ---

std::string FloorTile::backLayout() const {
  return hasTwoPictures() ? layoutWith("b.ccbi", 6) : "";
}

bool FloorTile::isSeenFromBehind() const {
  // The door's look depends on the edge it lies at, that of the last row or the other; the rest go
  // by their direction, with the even ones seen from behind.
  if (isDoor()) return m_ownerShop && tileY == m_ownerShop->sizeV - 1;
  return hasTwoPictures() && direction % 2 == 0;
}

void FloorTile::itemClicked() {
  if (Shop* shop = getShop(); shop && shop->manager) shop->manager->setManagerPosition(getTile());
}

// --- Placing ---

bool FloorTile::touches(float) const {
  if (!m_ownerShop) return false;
  const engine::Vec2 finger = m_ownerShop->getScaledTouchPoint();
  return m_ownerShop->getTilePos(static_cast<int>(finger.x), static_cast<int>(finger.y)) == getTile();
}

bool FloorTile::canInstall() const {
  const Shop* shop = getShop();
  if (!shop || shop->getFloorTileMap(tileY, tileX) != Shop::FREE) return false;
  return !isDoor() || (shop->getMap(tileY, tileX) == Shop::FREE && !isBesidePetHouse(*shop));
}

// Nobody could get past a house right beside the door.
bool FloorTile::isBesidePetHouse(const Shop& shop) const {
  // Turns the door's tile into a running place along both edges, to compare with a house's index.
  // With sizeV 8, a door at (0, 4) has place 4 and one at (3, 7) has 12, which rules out houses at
  // 11 to 13.
  const int place = tileY == shop.sizeV - 1 ? shop.sizeV + tileX + 1 : tileY;
  return std::ranges::any_of(shop.petHouseList, [&](const auto& house) {
    return house->isOut(&shop) && std::abs(house->getIndex(&shop) - place) < 2;
  });
}

void FloorTile::movePosition(engine::Vec2 point) {
  Shop* shop = getShop();
  if (!isDoor() || !shop) {
    ItemInfo::movePosition(point);
    return;
  }
  const int place = shop->getWallPlace(point.x);
  // Bends the place along the edges into a tile. With sizeV 8, place 5 becomes (0, 5) and place 11
  // becomes (3, 7); 7 and 8 both end at the corner (0, 7).
  putAt({std::max(place - shop->sizeV, 0), std::min(place, shop->sizeV - 1)}, direction);
}

// The fence's gap goes with the entrance.
void FloorTile::putAt(Tile tile, int toDirection) {
  ItemInfo::putAt(tile, toDirection);
  Shop* shop = getShop();
  if (!isDoor() || !shop) return;
  shop->drawFence();
  shop->setPetHouseMap();
}
