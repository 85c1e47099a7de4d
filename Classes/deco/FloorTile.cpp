#include "deco/FloorTile.h"

#include "Kelpmoor.h"
#include "shop/Shop.h"

namespace {

// Under the furniture, above the floor.
constexpr int BELOW_FURNITURE = 350;

}  // namespace

int FloorTile::sortIndex() const {
  return ItemInfo::sortIndex() - BELOW_FURNITURE;
}

void FloorTile::block() {
  Shop* shop = m_kelpmoor->getShop2();
  if (!shop) return;
  shop->setFloorTileMap(tileY, tileX, Shop::TAKEN);
  if (isDoor()) shop->setMap(tileY, tileX, Shop::DOOR_TILE);
}

void FloorTile::unblock() {
  Shop* shop = m_kelpmoor->getShop2();
  if (!shop) return;
  shop->setFloorTileMap(tileY, tileX, Shop::FREE);
  if (isDoor()) shop->setMap(tileY, tileX, Shop::FREE);
}
