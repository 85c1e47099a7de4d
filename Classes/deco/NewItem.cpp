/*
 * Turns a catalogue entry or a placed item into a new object of the class that fits its kind. A
 * table leads from the kind to a maker function, and the two kinds with staff have makers of their
 * own. Grade and direction are set last, on whatever object came out.
 */
#include "deco/NewItem.h"

#include <algorithm>
#include <iterator>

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

namespace {

template <class Item>
ItemInfo* make(int floor, DecoKind kind, int id) {
  return engine::make<Item>(floor, kind, id);
}

// Init() makes the chef, so it has to run before the chef gets an id. That id comes from the
// oven's values, while a cashier takes the id of the counter itself.
template <>
ItemInfo* make<OvenDeco>(int floor, DecoKind kind, int id) {
  auto* oven = engine::make<OvenDeco>(floor, kind, id);
  oven->Init();
  oven->chef->setId(oven->values.chefId);
  return oven;
}

template <>
ItemInfo* make<CashierDeco>(int floor, DecoKind kind, int id) {
  auto* counter = engine::make<CashierDeco>(floor, kind, id);
  counter->cashier->setId(id);
  return counter;
}

struct Maker {
  DecoKind kind;
  ItemInfo* (*make)(int floor, DecoKind kind, int id);
};

constexpr Maker MAKERS[] = {
    {FOOD_TABLE, make<FoodTable>}, {OVEN, make<OvenDeco>},        {CASHIER, make<CashierDeco>},
    {PET_HOUSE, make<PetHouse>},   {CLEANER, make<Cleaner>},      {TOGO_TABLE, make<TogoTable>},
    {CHAIR, make<ChairInfo>},      {TABLE, make<TableInfo>},      {FLOOR_ACC, make<FloorAcc>},
    {FLOOR_TILE, make<FloorTile>}, {WALL_ACC, make<WallAccInfo>}, {OUTER_WALL_ACC, make<OuterWallAccInfo>},
};

bool hasNoGrade(const ItemInfo& item) {
  // The second floor's catalogue has other things in the places of the stand and the scenery.
  if (item.isAroundCafe()) return false;
  constexpr DecoKind kinds[] = {OVEN, CASHIER, PET_HOUSE, SOCIAL_OVEN, BACKGROUND};
  return std::ranges::find(kinds, item.kind) != std::end(kinds);
}

}  // namespace

ItemInfo* newItem(Shop* shop, const ItemInfo& like, int grade) {
  const int floor = shop->getFloor();
  const DecoKind kind = like.kind;
  const int id = like.itemId;
  ItemInfo* item = nullptr;
  for (const Maker& maker : MAKERS)
    if (maker.kind == kind) item = maker.make(floor, kind, id);
  // Upstairs the same place in the catalogue is the outer wall.
  if (kind == SOCIAL_OVEN && floor == 0) item = make<SocialOvenDeco>(floor, kind, id);
  // A kind without a maker becomes a plain ItemInfo, so the result is never left null by an
  // unlisted kind.
  if (!item) item = engine::make<ItemInfo>(floor, kind, id);
  // An oven asked for with grade 3 keeps the grade it was made with; a chair gets the 3.
  if (!hasNoGrade(*item)) item->grade = grade;
  item->direction = kind == OVEN || kind == CASHIER ? 0 : like.direction;
  return item;
}
