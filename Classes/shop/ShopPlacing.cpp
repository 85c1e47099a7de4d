/*
 * Puts things on a floor and takes them off, and stores and draws its coverings. A new item joins
 * the list that its type fits and the touch map; then resetTableMap and checkPath run, in this
 * order, because the check shows which chairs have no table. Removal takes the item out of both
 * and ends with the same two calls.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/Cleaner.h"
#include "deco/FloorAcc.h"
#include "deco/FloorTile.h"
#include "deco/FoodTable.h"
#include "deco/OuterWallAccInfo.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "deco/SocialOvenDeco.h"
#include "deco/TableInfo.h"
#include "deco/TogoTable.h"
#include "deco/WallAccInfo.h"
#include "shop/Shop.h"

// Each kind of thing has a list of its own.

namespace {

template <class Item>
bool install(std::vector<engine::Ref<Item>>& list, ItemInfo* item) {
  auto* typed = dynamic_cast<Item*>(item);
  if (typed) list.emplace_back(typed);
  return typed;
}

// Erases by address and reports whether the item was here, so the || chain in removeItem stops at
// its list.
template <class Item>
bool uninstall(std::vector<engine::Ref<Item>>& list, ItemInfo* item) {
  return std::erase_if(list, [item](const auto& one) { return one.get() == item; }) > 0;
}

}  // namespace

void Shop::installItem(ItemInfo* item) {
  item->standOn(this);
  if (auto* stand = dynamic_cast<SocialOvenDeco*>(item)) socialOven = stand;
  // The id is drawn before the table joins the list, so the table's own old id doesn't count.
  if (auto* table = dynamic_cast<FoodTable*>(item)) table->foodTableId = getFoodTableId();
  if (auto* house = dynamic_cast<PetHouse*>(item); house && !house->pet) house->Init(this);
  // The chain ends at the first type that fits, so a class derived from another one listed here
  // has to be tried before it.
  install(ovenList, item) || install(cashierList, item) || install(foodTableList, item) ||
      install(petHouseList, item) || install(cleanerList, item) || install(togoTableList, item) ||
      install(chairList, item) || install(tableList, item) || install(floorAccList, item) ||
      install(floorTileList, item) || install(outerWallAccList, item) || install(wallAccList, item);
  item->block();
  setTouchMap(item, item);
  resetTableMap();
  checkPath();
}

// It lives on to the end of the frame, when its pictures leave the map.
void Shop::removeItem(ItemInfo* item) {
  item->unblock();
  setTouchMap(item, nullptr);
  if (socialOven.get() == item) socialOven = nullptr;
  uninstall(ovenList, item) || uninstall(cashierList, item) || uninstall(foodTableList, item) ||
      uninstall(petHouseList, item) || uninstall(cleanerList, item) || uninstall(togoTableList, item) ||
      uninstall(chairList, item) || uninstall(tableList, item) || uninstall(floorAccList, item) ||
      uninstall(floorTileList, item) || uninstall(wallAccList, item) || uninstall(outerWallAccList, item);
  resetTableMap();
  checkPath();
}

void Shop::enableBalloons(bool on) const {
  const auto enable = [on](const auto& items) {
    // The flag runs against the calls: balloons on means leaving deco mode, off means entering it.
    for (const auto& item : items) on ? item->exitDeco() : item->enterDeco();
  };
  enable(ovenList);
  enable(foodTableList);
  enable(tableList);
  enable(floorAccList);
  enable(cleanerList);
  enable(togoTableList);
  if (socialOven) on ? socialOven->exitDeco() : socialOven->enterDeco();
}

Covering Shop::getCovering(DecoKind kind) const {
  if (kind == FLOOR) return floorCovering;
  if (kind == WALL) return wall;
  if (kind == FENCE) return fence;
  if (kind == DOOR) return door;
  if (kind == OUTER_WALL) return outerWall;
  // What is left is the background on floor 0 and the stair on floor 1. The background isn't kept
  // as a Covering, so one is built from its two ids.
  return number() == 0 ? Covering{.id = bgId, .paidId = paidBgId} : stair;
}

void Shop::setCovering(DecoKind kind, const Covering& covering) {
  if (kind == FLOOR) {
    floorCovering = covering;
  } else if (kind == WALL) {
    wall = covering;
  } else if (kind == FENCE) {
    fence = covering;
  } else if (kind == DOOR) {
    door = covering;
  } else if (kind == OUTER_WALL) {
    outerWall = covering;
  } else if (number() == 1) {
    stair = covering;
  } else {
    bgId = covering.id;
    paidBgId = covering.paidId;
  }
  drawCovering(kind, covering.id);
}
