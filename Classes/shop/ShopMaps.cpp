/*
 * Keeps a floor's grids of what stands where and works out what can be reached from the door.
 * resetMap clears the grids and fills them from the lists of placed items, in an order that
 * counts: chairs look at what is already taken, and ovens may move, so the touch map comes last.
 * checkPath marks food tables, counters and chairs, and its noPath flags feed checkFoodTable.
 * Reads beyond an edge give 0 or null, and writes there are dropped.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/Cleaner.h"
#include "deco/FloorAcc.h"
#include "deco/FloorTile.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "deco/SocialOvenDeco.h"
#include "deco/TableInfo.h"
#include "deco/TogoTable.h"
#include "deco/WallAccInfo.h"
#include "shop/Shop.h"

namespace {

// Bounds the touch map, which is checked against MAX_TILES and not with isInside, and is indexed x
// first where the item map goes y first.
constexpr bool isOnMap(Tile tile) {
  return tile.x >= 0 && tile.x < MAX_TILES && tile.y >= 0 && tile.y < MAX_TILES;
}

}  // namespace

// --- Single cells ---

int Shop::getMap(int y, int x) const {
  return isInside({x, y}) ? m_itemMap[y][x] : 0;
}

void Shop::setMap(int y, int x, int value) {
  if (isInside({x, y})) m_itemMap[y][x] = value;
}

int Shop::getServerMap(int y, int x) const {
  return isInside({x, y}) ? m_serverMap[y][x] : 0;
}

void Shop::setServerMap(int y, int x, int value) {
  if (isInside({x, y})) m_serverMap[y][x] = value;
}

int Shop::getFloorTileMap(int y, int x) const {
  return isInside({x, y}) ? m_floorTileMap[y][x] : 0;
}

void Shop::setFloorTileMap(int y, int x, int value) {
  if (isInside({x, y})) m_floorTileMap[y][x] = value;
}

int Shop::getWallMap(int place) const {
  return place >= 0 && place < sizeH + sizeV ? m_wallMap[place] : 0;
}

void Shop::setWallMap(int place, int value) {
  if (place >= 0 && place < sizeH + sizeV) m_wallMap[place] = value;
}

int Shop::getOuterWallMap(int place) const {
  return place >= 0 && place < sizeH + sizeV ? m_outerWallMap[place] : 0;
}

void Shop::setOuterWallMap(int place, int value) {
  if (place >= 0 && place < sizeH + sizeV) m_outerWallMap[place] = value;
}

// One place more than the walls have: the corner.
int Shop::getPetHouseMap(int place) const {
  return place >= 0 && place <= sizeH + sizeV ? m_petHouseMap[place] : 0;
}

void Shop::setPetHouseMap(int place, int value) {
  if (place >= 0 && place <= sizeH + sizeV) m_petHouseMap[place] = value;
}

engine::Node* Shop::getTouchMap(int x, int y) const {
  return isOnMap({x, y}) ? m_touchMap[x][y].get() : nullptr;
}

void Shop::setTouchMap(Tile tile, engine::Node* answer) {
  if (isOnMap(tile)) m_touchMap[tile.x][tile.y] = answer;
}

void Shop::setTouchMap(const ItemInfo* item, engine::Node* answer) {
  const DecoKind kind = item->kind;
  if (kind == FENCE || kind == BACKGROUND || (kind.group == 1 && kind.category >= 3 && kind.category <= 6))
    return;
  if (number() == 1 && kind.group == 2 && kind.category > 2) return;
  const auto* petHouse = dynamic_cast<const PetHouse*>(item);
  // A house outside has a place in the pet house map instead of a tile; a null answer frees that
  // place.
  if (petHouse && petHouse->isOut(this)) {
    setPetHouseMap(petHouse->getIndex(this), answer ? TAKEN : FREE);
    return;
  }
  setTouchMap(item->getTile(), answer);
}

// --- All maps anew, from what is placed ---

void Shop::resetMap() {
  resetTableMap();
  for (int y = 0; y < sizeV; ++y) {
    for (int x = 0; x < sizeH; ++x) m_itemMap[y][x] = m_floorTileMap[y][x] = FREE;
  }
  for (int place = 0; place < sizeH + sizeV; ++place) setWallMap(place, FREE);

  const auto take = [this](Tile tile) { setMap(tile.y, tile.x, TAKEN); };
  const auto takeAll = [&take](const auto& items) {
    for (const auto& item : items) take(item->getTile());
  };
  for (const auto& tile : floorTileList) setFloorTileMap(tile->tileY, tile->tileX, TAKEN);
  // After the floor tiles and before the things that stand on them, so whatever lands on the
  // door's tile later turns DOOR_TILE into TAKEN.
  placeDoor();
  for (const auto& accessory : wallAccList) setWallMap(accessory->tileX, TAKEN);
  for (const auto& accessory : floorAccList) {
    for (const Tile tile : accessory->footprint()) take(tile);
  }
  takeAll(cleanerList);
  takeAll(togoTableList);
  setPetHouseMap();
  takeAll(tableList);
  for (const auto& counter : cashierList) {
    take(counter->getTile());
    take(counter->getCashierPos());
  }
  takeAll(foodTableList);
  for (const auto& chair : chairList) {
    // Read before the chair takes its own tile, or each would overlap itself. Tables are already
    // in, and of two chairs alone on one tile only the second is marked.
    chair->overlaps = getMap(chair->tileY, chair->tileX) == TAKEN;
    take(chair->getTile());
  }
  if (socialOven) take(socialOven->getTile());
  // Last in the item map, since placeOven tests the chef's tile against all that was taken before,
  // earlier ovens and their chefs included.
  for (const auto& oven : ovenList) placeOven(*oven);
  resetTouchMap();
}

// The entrance; a layout without one gets it in the corner.
void Shop::placeDoor() {
  if (!getDoorFloorTile()) {
    // The made tile isn't in floorTileList; m_doorTile keeps it findable, as getDoorFloorTile
    // returns that pointer before it searches.
    m_madeDoorTile = engine::make<FloorTile>(number());
    m_madeDoorTile->kind = FLOOR_TILE;
    m_madeDoorTile->direction = 2;
    m_doorTile = m_madeDoorTile;
  }
  setMap(m_doorTile->tileY, m_doorTile->tileX, DOOR_TILE);
}

ItemInfo* Shop::getDoorFloorTile() {
  if (m_doorTile) return m_doorTile;
  const auto found = std::ranges::find_if(floorTileList, [](const auto& tile) { return tile->isDoor(); });
  if (found != floorTileList.end()) m_doorTile = found->get();
  return m_doorTile;
}

// An oven whose chef would stand in a wall or in a table moves a tile away from there.
void Shop::placeOven(OvenDeco& oven) {
  const Tile chef = oven.getChefPos();
  const Tile front = oven.getFrontPos();
  if (getMap(chef.y, chef.x) == TAKEN && isInside(front)) {
    oven.tileX = front.x;
    oven.tileY = front.y;
  }
  setMap(oven.tileY, oven.tileX, TAKEN);
  // Asked again, since the oven may have moved and its chef with it.
  const Tile moved = oven.getChefPos();
  setMap(moved.y, moved.x, TAKEN);
}

void Shop::resetTouchMap() {
  // Later calls replace earlier answers on a shared tile: a chair on a table's tile gets the
  // touch, as chairs come last.
  for (auto& column : m_touchMap) column.fill(nullptr);
  const auto answer = [this](const auto& items) {
    for (const auto& item : items) setTouchMap(item->getTile(), item.get());
  };
  answer(floorAccList);
  answer(cleanerList);
  answer(togoTableList);
  for (const auto& house : petHouseList) {
    if (!house->isOut(this)) setTouchMap(house->getTile(), house.get());
  }
  answer(tableList);
  for (const auto& counter : cashierList) {
    setTouchMap(counter->getTile(), counter.get());
    setTouchMap(counter->getCashierPos(), counter->cashier.get());
  }
  for (const auto& oven : ovenList) {
    setTouchMap(oven->getTile(), oven.get());
    setTouchMap(oven->getChefPos(), oven->chef.get());
  }
  if (socialOven) setTouchMap(socialOven->getTile(), socialOven.get());
  answer(foodTableList);
  answer(chairList);
}

void Shop::resetTableMap() {
  // All tables are cleared before the first chair looks for one, so no findTable meets a flag from
  // the last round.
  for (const auto& table : tableList) table->isServed = false;
  for (const auto& chair : chairList) {
    chair->seatState = ChairInfo::FREE;
    chair->findTable(*this);
  }
}

void Shop::setPetHouseMap() {
  for (int place = 0; place <= sizeH + sizeV; ++place) setPetHouseMap(place, FREE);
  for (const auto& house : petHouseList) {
    if (house->isOut(this)) {
      setPetHouseMap(house->getIndex(this), TAKEN);
    } else {
      setMap(house->tileY, house->tileX, TAKEN);
    }
  }
  // Nobody builds in front of the door.
  const ItemInfo* doorTile = getDoorFloorTile();
  if (!doorTile) return;
  // Three places in a row are closed. With sizeV 10, a door at tileX 4 in the bottom row closes 14
  // to 16; one at tileY 4, above that row, closes 3 to 5. At tileY 0 the first would be -1, which
  // the setter drops.
  const bool atBottom = doorTile->tileY == sizeV - 1;
  const int first = atBottom ? sizeV + doorTile->tileX : doorTile->tileY - 1;
  for (int place = first; place < first + 3; ++place) setPetHouseMap(place, TAKEN);
}

// --- Who can be reached from the door ---

void Shop::getDoorIndex(int& cell, int& second) {
  const ItemInfo* doorTile = getDoorFloorTile();
  cell = doorTile ? getIndex(doorTile->getTile()) : -1;
  second = -1;
}

void Shop::checkPath() {
  m_pathWrapper.Init();
  int doorCell = -1;
  int second = -1;
  getDoorIndex(doorCell, second);
  // An entrance of -1 is turned down without a search, so a floor without a door tile has
  // everything unreachable.
  const auto leadsTo = [&](int entrance, Tile tile) {
    return entrance >= 0 && !m_pathWrapper.getRandomPath(this, entrance, false, getIndex(tile)).empty();
  };
  const auto isReachable = [&](Tile tile) {
    return isInside(tile) && (leadsTo(doorCell, tile) || leadsTo(second, tile));
  };

  const bool warns = m_kelpmoor->option->foodtableAlert != 0;
  for (const auto& table : foodTableList) {
    table->noPath = !isReachable(table->getTile());
    // noPath is kept whatever the option says; with the alert off, the sign shows only for a table
    // outside the floor.
    table->showNoPath(table->noPath && (warns || !isInside(table->getTile())));
  }
  for (const auto& counter : cashierList) {
    const Tile front = counter->getFrontPos();
    const bool reachable = isReachable(front);
    const bool isTaken = getMap(front.y, front.x) == TAKEN;
    // A taken front sets noPath on any floor, but by itself shows the sign only on floor 1.
    counter->noPath = !reachable || isTaken;
    counter->showNoPath(!reachable || (isTaken && number() == 1));
  }
  for (const auto& chair : chairList) {
    chair->noPath = !isReachable(chair->getTile());
    // A chair without a table shows the sign, too, even if a path leads to it; installItem and
    // removeItem therefore run resetTableMap before this check.
    chair->showNoPath(chair->noPath || !chair->table);
  }
  checkChairs(false);
}

// --- Food tables and chairs ---

int Shop::getFoodTableId() const {
  // With no table the first id is 1; ids 1, 2 and 5 give 6, as gaps aren't filled.
  int largest = 0;
  for (const auto& table : foodTableList) largest = std::max(largest, table->foodTableId);
  return largest + 1;
}

void Shop::sortFoodTableList() {
  // Tables with food first, the one with the least in front; empty ones keep their order behind them.
  const auto rank = [](const auto& table) {
    // false sorts before true: quantities 30, none, 10 rank as (false, 30), (true, 0), (false, 10)
    // and end up 10, 30, none.
    return std::pair(!table->food, table->food ? table->food->quantity : 0);
  };
  std::ranges::stable_sort(foodTableList, {}, rank);
}

int Shop::checkFoodTable() const {
  // 0: no food on any table; 1: food only where no path leads; 2: food on a table that can be
  // reached. Relies on the last checkPath.
  int result = 0;
  for (const auto& table : foodTableList) {
    if (table->food) result = std::max(result, table->noPath ? 1 : 2);
  }
  return result;
}

int Shop::getValidChairCnt() const {
  return static_cast<int>(
      std::ranges::count_if(chairList, [](const auto& chair) { return chair->isValid(); }));
}

int Shop::getNeedChairCnt() const {
  // One chair for two guests: 21 guests want 10, and with 7 valid ones 3 are missing. A surplus
  // gives 0.
  return std::max(0, getGuestCnt() / 2 - getValidChairCnt());
}

void Shop::setDecoOpacity(int opacity, const ItemInfo* except) {
  for (int x = 0; x < sizeH; ++x) {
    for (int y = sizeV - 1; y >= 0; --y) {
      // Goes by the touch map, so of several things on one tile only the one that answers changes,
      // and answers that aren't items are passed over.
      auto* item = dynamic_cast<ItemInfo*>(getTouchMap(x, y));
      if (item && item != except) item->setItemOpacity(opacity);
    }
  }
}
