#include "deco/FloorAcc.h"

#include "Kelpmoor.h"
#include "shop/Shop.h"

namespace {

enum Footprint { TWO_TILES = 1, TWO_BY_TWO = 2 };

}  // namespace

std::vector<Tile> FloorAcc::footprint() const {
  const Tile own{tileX, tileY};
  const Tile left{tileX - 1, tileY};
  const Tile below{tileX, tileY + 1};
  if (values.type == TWO_TILES) return {own, isMirrored() ? left : below};
  if (values.type == TWO_BY_TWO) return {own, left, below, {tileX - 1, tileY + 1}};
  return {own};
}

int FloorAcc::sortIndex() const {
  return m_ownerShop->getSortIndex(values.type == TWO_BY_TWO ? tileX - 1 : tileX, tileY);
}

void FloorAcc::block() {
  mark(Shop::TAKEN);
}

void FloorAcc::unblock() {
  mark(Shop::FREE);
}

void FloorAcc::mark(int value) {
  Shop* shop = m_kelpmoor->getShop2();
  if (!shop) return;
  for (const Tile tile : footprint()) shop->setMap(tile.y, tile.x, value);
}
