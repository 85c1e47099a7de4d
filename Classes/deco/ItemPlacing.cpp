#include <algorithm>

#include "Kelpmoor.h"
#include "deco/ItemInfo.h"
#include "deco/NewItem.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

// Where the player may put a thing, and what else may be done with it while they decorate.

bool ItemInfo::isCovering() const {
  return kind == FLOOR || kind == WALL || kind == FENCE || kind == BACKGROUND || isAroundCafe();
}

bool ItemInfo::isAroundCafe() const {
  return floor == 1 && (kind == BACKGROUND || kind == DOOR || kind == OUTER_WALL);
}

bool ItemInfo::isEntrance() const {
  return kind == FLOOR_TILE && itemId == 0;
}

// Ovens and counters go with who works there.
bool ItemInfo::isWorkplace() const {
  return kind == OVEN || kind == CASHIER;
}

// --- May it ---

bool ItemInfo::canInstall() const {
  const Shop* shop = getShop();
  return shop && std::ranges::all_of(
                     footprint(), [shop](Tile tile) { return shop->getMap(tile.y, tile.x) == Shop::FREE; });
}

bool ItemInfo::canRotate() const {
  return !isCovering() && !isEntrance() && kind != WALL_ACC && kind != OUTER_WALL_ACC;
}

bool ItemInfo::canSell() const {
  if (values.special != 0 || isWorkplace() || kind == PET_HOUSE || isEntrance()) return false;
  if (!isCovering()) return true;
  // The one that is paid for stays, until another one has taken its place.
  const Shop* shop = getShop();
  const int first = kind == BACKGROUND && floor == 0 ? 0 : -1;
  return shop && itemId != shop->getCovering(kind).paidId && itemId != first;
}

bool ItemInfo::canToStorage() const {
  return !isWorkplace() && kind != PET_HOUSE && !isEntrance();
}

bool ItemInfo::canBuyOneMore() const {
  if (values.special != 0 || isCovering() || isWorkplace() || kind == PET_HOUSE || isEntrance()) return false;
  return kind != FOOD_TABLE || m_kelpmoor->userManager->checkFoodTable() != 0;
}

// --- Do it ---

void ItemInfo::movePosition(engine::Vec2 point) {
  const Shop* shop = getShop();
  if (!shop) return;
  const Tile under = shop->getTilePos(static_cast<int>(point.x), static_cast<int>(point.y));
  tileX = under.x;
  tileY = under.y;
  keepOnGrid();
  resetPosition();
}

void ItemInfo::putAt(Tile tile, int toDirection) {
  tileX = tile.x;
  tileY = tile.y;
  direction = toDirection;
  resetPosition();
}

void ItemInfo::rotate() {
  if (!canRotate()) return;
  direction = nextDirection();
  keepOnGrid();
  resetPosition();
}

// All of its tiles: who stands at the edge with the chef behind moves one tile in.
void ItemInfo::keepOnGrid() {
  const Shop* shop = getShop();
  if (!shop) return;
  tileX = std::clamp(tileX, 0, shop->sizeH - 1);
  tileY = std::clamp(tileY, 0, shop->sizeV - 1);
  int x = 0;
  int y = 0;
  for (const Tile tile : footprint()) {
    x = tile.x < 0 ? -tile.x : tile.x >= shop->sizeH ? shop->sizeH - 1 - tile.x : x;
    y = tile.y < 0 ? -tile.y : tile.y >= shop->sizeV ? shop->sizeV - 1 - tile.y : y;
  }
  tileX += x;
  tileY += y;
}

// The next one of a row goes on as the last two stand; else it finds a place beside this one. All of it needs
// room, with the chef of an oven, and may have to stand a tile apart for that.
Tile ItemInfo::getBuyOneMorePoint(const ItemInfo* before) const {
  Shop* shop = getShop();
  if (!shop) return getTile();
  const std::vector<Tile> taken = footprint();
  const engine::Ref<ItemInfo> next = newItem(shop, *this, grade);
  const auto fits = [&](Tile way, int distance) {
    next->tileX = tileX + way.x * distance;
    next->tileY = tileY + way.y * distance;
    return next->canInstall() && std::ranges::all_of(next->footprint(), [&](Tile tile) {
             return shop->isInside(tile) && std::ranges::find(taken, tile) == taken.end();
           });
  };
  std::vector<Tile> ways{{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
  if (before && before->tileX == tileX) {
    ways.insert(ways.begin(), {0, before->tileY < tileY ? 1 : -1});
  } else if (before && before->tileY == tileY) {
    ways.insert(ways.begin(), {before->tileX < tileX ? 1 : -1, 0});
  }
  for (int distance = 1; distance <= (taken.size() > 1 ? 2 : 1); ++distance) {
    for (const Tile way : ways)
      if (fits(way, distance)) return next->getTile();
  }
  return getTile();
}
