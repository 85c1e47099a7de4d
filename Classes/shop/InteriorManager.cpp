/*
 * Counts a floor's decoration in a table of lists, indexed by the kind's group and then by its
 * category. Init fills it from the shop's own lists and coverings, and the lookups read nothing
 * but that table. They therefore tell how the floor was at the last Init, which has to run again
 * after a change.
 */
#include "shop/InteriorManager.h"

#include "Kelpmoor.h"
#include "deco/ChairInfo.h"
#include "deco/Cleaner.h"
#include "deco/FloorAcc.h"
#include "deco/FloorTile.h"
#include "deco/FoodTable.h"
#include "deco/OuterWallAccInfo.h"
#include "deco/TableInfo.h"
#include "deco/TogoTable.h"
#include "deco/WallAccInfo.h"
#include "shop/Shop.h"

InteriorManager::InteriorManager(Shop* shop) : m_shop(shop) {
  Init();
}

void InteriorManager::Init() {
  // Emptying first keeps a second call from counting everything twice. Without a shop the lists
  // stay empty.
  m_lists = {};
  if (!m_shop) return;
  const Shop& shop = *m_shop;
  const auto addAll = [this](DecoKind kind, const auto& items) {
    for (const auto& item : items) add(kind, item->itemId, item->grade);
  };
  // One that isn't paid for yet only lies on the player's own.
  const auto addCovering = [this](DecoKind kind, const Covering& covering) {
    add(kind, covering.paidId, covering.paidGrade);
  };

  addAll(FOOD_TABLE, shop.foodTableList);
  addAll(CLEANER, shop.cleanerList);
  addAll(TOGO_TABLE, shop.togoTableList);
  addAll(CHAIR, shop.chairList);
  addAll(TABLE, shop.tableList);
  for (const auto& accessory : shop.floorAccList) {
    if (!accessory->hasPart()) add(FLOOR_ACC, accessory->itemId, accessory->grade);
  }
  addAll(FLOOR_TILE, shop.floorTileList);
  addAll(WALL_ACC, shop.wallAccList);
  addCovering(FLOOR, shop.floorCovering);
  addCovering(WALL, shop.wall);
  addCovering(FENCE, shop.fence);
  // The kinds below are counted on floor number 1 alone; on another floor their lists stay empty.
  if (shop.number() != 1) return;
  addCovering(BACKGROUND, shop.stair);
  addCovering(DOOR, shop.door);
  addCovering(OUTER_WALL, shop.outerWall);
  addAll(OUTER_WALL_ACC, shop.outerWallAccList);
}

void InteriorManager::add(DecoKind kind, int id, int grade) {
  // Pieces arrive one by one with a count of 1. A group or category out of range throws here.
  m_lists.at(kind.group).at(kind.category).add(kind, id, grade, 1);
}

int InteriorManager::getCnt(DecoKind kind, int id, int grade) const {
  const InteriorInfo* info = getInteriorInfo(kind, id, grade);
  return info ? info->cnt : 0;
}

const InteriorInfo* InteriorManager::getInteriorInfo(DecoKind kind, int id, int grade) const {
  return listOf(kind).find(id, grade);
}

const InteriorInfo* InteriorManager::getInteriorInfo(DecoKind kind, int position) const {
  return listOf(kind).at(position);
}
