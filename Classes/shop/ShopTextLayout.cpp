/*
 * Reads a floor's layout from text into a Shop and writes it back, either in full or reduced to a
 * few things. decoInfoToObj checks the text first, then empties the floor, sets its size and
 * coverings, and lets Placing make the objects list by list. Reading and writing share the name
 * tables and visitValues, which keeps the two directions in step. Objects that the catalogue
 * doesn't know are kept as text in unknownThings and go out again with the full layout.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/Cleaner.h"
#include "deco/FloorAcc.h"
#include "deco/FloorTile.h"
#include "deco/FoodTable.h"
#include "deco/Furnishing.h"
#include "deco/OuterWallAccInfo.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "deco/SocialOvenDeco.h"
#include "deco/TogoTable.h"
#include "deco/WallAccInfo.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StateText.h"

namespace {

constexpr StateName LAYOUT{"decoInfo", "di"};
constexpr StateName SIZE_H{"sizeH", "h"};
constexpr StateName SIZE_V{"sizeV", "v"};
constexpr StateName BACKGROUND_ID{"bgId", "bg"};
// Valid backgrounds are 0 to 5.
constexpr int BACKGROUNDS = 6;

// What covers a floor, in the order in which it is written. The second floor has all of them.
constexpr struct {
  // A pointer to the member, so that one loop can read or write all coverings of a shop.
  Covering Shop::*field;
  DecoKind kind;
  int floor;  // the first that has it, and whose catalogue lists it
  StateName id, grade;
} COVERINGS[] = {
    {&Shop::wall, WALL, 0, {"wallId", "wa"}, {"wallGrade", "wag"}},
    {&Shop::floorCovering, FLOOR, 0, {"floorId", "fl"}, {"floorGrade", "flg"}},
    {&Shop::fence, FENCE, 0, {"fenceId", "fe"}, {"fenceGrade", "feg"}},
    {&Shop::stair, BACKGROUND, 1, {"stairId", "st"}, {"stairGrade", "stg"}},
    {&Shop::outerWall, OUTER_WALL, 1, {"outerWallId", "ow"}, {"outerWallGrade", "owg"}},
    {&Shop::door, DOOR, 1, {"doorId", "do"}, {"doorGrade", "dog"}},
};

// What stands on a floor or hangs on its walls.
constexpr struct {
  DecoKind kind;
  StateName element;
} PLACED[] = {{WALL_ACC, {"wallAcc", "wc"}},    {OUTER_WALL_ACC, {"outerWallAcc", "oc"}},
              {FLOOR_ACC, {"floorAcc", "fc"}},  {CLEANER, {"cleaner", "cl"}},
              {TOGO_TABLE, {nullptr, "tg"}},    {PET_HOUSE, {"petHouse", "ph"}},
              {TABLE, {"table", "ta"}},         {FLOOR_TILE, {"floorTile", "ti"}},
              {CHAIR, {"chair", "ch"}},         {OVEN, {"ovenDeco", "ov"}},
              {CASHIER, {"cashierDeco", "ca"}}, {SOCIAL_OVEN, {"socialOvenDeco", "so"}},
              {FOOD_TABLE, {"foodTable", "ft"}}};

StateName elementOf(DecoKind kind) {
  // The result isn't checked, so each kind that is read or written needs its entry in PLACED.
  return std::ranges::find(PLACED, kind, [](const auto& placed) { return placed.kind; })->element;
}

// Shows `visit` what a layout tells of an object in that place: each value with its name, in the order in
// which they are written.
template <class Item, class Visit>
void visitValues(Item& item, int& x, int& y, int& direction, const Visit& visit) {
  // With a const item the visitor gets values to write; otherwise it gets references to fill.
  // Place and direction come separately, because writing takes them from placeOf and not from the
  // item's own fields.
  visit({"id", "i"}, item.itemId);
  visit({"h", "h"}, x);
  // Things on a wall have one coordinate, their place along it, and no direction.
  if (item.kind != WALL_ACC && item.kind != OUTER_WALL_ACC) {
    visit({"v", "v"}, y);
    visit({"dir", "d"}, direction);
  }
  // Decided at compile time, since the other types needn't have this field.
  if constexpr (std::is_same_v<std::remove_const_t<Item>, FoodTable>) visit({"ftId", "f"}, item.foodTableId);
  // Pet houses and the stand are written with one, but whatever stands there has no meaning.
  const bool hasGrade = std::is_const_v<Item> || (item.kind != PET_HOUSE && item.kind != SOCIAL_OVEN);
  // Being const marks an item that is being written. So a pet house gets a grade in the text, but
  // the one found there is ignored on reading. Ovens and counters have none either way.
  if (hasGrade && item.kind != OVEN && item.kind != CASHIER) visit({"grade", "g"}, item.grade);
}

template <class Item>
std::string line(const Item& item) {
  StateLine written(elementOf(item.kind), 1);
  // These are copies, so the visitor's references never touch the item.
  auto [tile, direction] = Furnishing::placeOf(item);
  visitValues(item, tile.x, tile.y, direction, [&](StateName name, int value) { written.add(name, value); });
  return written.whole();
}

// --- Reading ---

bool isSize(int tiles) {
  return tiles >= 1 && tiles <= MAX_TILES;
}

// Objects may lie outside the grid, but not so far that their place on the map can't be computed.
void limit(ItemInfo& item) {
  constexpr int farthest = 1000;
  // A tile of 5000 becomes 1000, and one of -5000 becomes -1000.
  for (int* value : {&item.tileX, &item.tileY, &item.grade}) *value = std::clamp(*value, -farthest, farthest);
  // Keeps the lowest two bits, so 5 becomes 1 and -1 becomes 3. turn() uses the result as an index
  // into four entries.
  item.direction &= 3;
}

// Ovens and counters of the first layouts count their directions otherwise.
void turn(const StateElement& element, ItemInfo& item) {
  // Only elements in the old form whose version is missing or 0 are turned.
  if (!element.isOld() || (item.kind != OVEN && item.kind != CASHIER) || element.number("ver") != 0) return;
  constexpr int turned[] = {0, 3, 0, 3};
  // 0 and 2 become 0, while 1 and 3 become 3.
  item.direction = turned[item.direction];
}

// What a kind needs beyond its place and its catalogue values.
void complete(ItemInfo&, Shop*) {}

// Placing::read picks the overload by the type of the item, and types without their own get the
// empty one. If a layout holds two of the same machine, the later one ends up in the shop's field.
void complete(FloorAcc& accessory, Shop* shop) {
  if (accessory.itemId == FloorAcc::LOTTERY_MACHINE) shop->lotteryMachine = &accessory;
  if (accessory.itemId == FloorAcc::FOOD_STORAGE) shop->foodStorage = &accessory;
  if (accessory.itemId == FloorAcc::PANTRY) shop->pantry = &accessory;
}

void complete(PetHouse& house, Shop* shop) {
  house.Init(shop);
}

void complete(CashierDeco& counter, Shop*) {
  counter.cashier->setId(counter.itemId);
}

// The chef's number comes from the catalogue's values, so this has to follow the lookup in
// Placing::read.
void complete(OvenDeco& oven, Shop*) {
  oven.Init();
  oven.chef->setId(oven.values.chefId);
}

// Puts the objects of a layout on a floor.
struct Placing {
  // Two of the members are references, so a Placing mustn't outlive the layout that it reads.
  const ShopInfoManager& catalogue;
  const StateElement& layout;
  Shop* shop;
  int floor;

  template <class Item>
  void read(DecoKind kind, std::vector<engine::Ref<Item>>& list) const {
    // These three kinds are looked up in the floor's own catalogue, the rest in that of floor 0:
    // an oven on floor 1 in catalogue 1, a chair there in catalogue 0.
    const bool ownCatalogue = kind == OVEN || kind == CASHIER || kind == OUTER_WALL_ACC;
    for (const StateElement& element : layout.children(elementOf(kind))) {
      const engine::Ref<Item> item = engine::make<Item>(floor);
      item->standOn(shop);
      item->kind = kind;
      // An old cleaner without a direction looks the other way.
      if (kind == CLEANER) item->direction = 0;
      visitValues(*item, item->tileX, item->tileY, item->direction,
                  [&](StateName name, int& value) { element.read(name, value); });
      // Must come before turn(), which needs a direction from 0 to 3.
      limit(*item);
      turn(element, *item);
      item->checkVersion(shop);
      if (!catalogue.getItemInfo(ownCatalogue ? floor : 0, item)) {
        // The object doesn't reach its list, but its line is kept, so saving the layout doesn't
        // lose it. The values are those after limiting and turning.
        shop->unknownThings += line(*item);
        continue;
      }
      complete(*item, shop);
      list.push_back(item);
    }
  }
};

// --- Writing ---

template <class Item>
std::string lines(const std::vector<engine::Ref<Item>>& list) {
  std::string text;
  for (const auto& item : list) {
    // What hasn't been paid for stays out of the text.
    if (!item->isUnpaid) text += line(*item);
  }
  return text;
}

// Goes through lines() so that an unpaid stand is left out too. No stand gives an empty text.
std::string line(const engine::Ref<SocialOvenDeco>& stand) {
  return stand ? lines(std::vector{stand}) : "";
}

// The way in, without what the player has made of it.
std::string entranceLine(const Shop& shop) {
  const auto found =
      std::ranges::find_if(shop.floorTileList, [](const auto& tile) { return tile->isDoor(); });
  if (found == shop.floorTileList.end()) return {};
  // A new tile that takes over just the kind, place and direction; its other values stay as a new
  // tile has them.
  const engine::Ref<FloorTile> plain = engine::make<FloorTile>((*found)->floor);
  plain->kind = FLOOR_TILE;
  const auto [tile, direction] = Furnishing::placeOf(**found);
  plain->tileX = tile.x;
  plain->tileY = tile.y;
  plain->direction = direction;
  return line(*plain);
}

// The size of the floor, and with `covered` also what covers it.
StateLine layoutOf(const Shop& shop, bool covered) {
  const int number = shop.number();
  StateLine layout(LAYOUT, 0);
  layout.add(SIZE_H, shop.sizeH).add(SIZE_V, shop.sizeV);
  if (number == 0) layout.add(BACKGROUND_ID, covered ? shop.paidBgId : 0);
  for (const auto& one : COVERINGS) {
    // Floor 0 writes the first three coverings, floor 1 all six.
    if (one.floor > number) continue;
    const Covering covering = covered ? shop.*one.field : Covering();
    // The paid values are written, not the shown ones, which may differ.
    layout.add(one.id, covering.paidId);
    layout.add(one.grade, covering.paidGrade);
  }
  return layout;
}

}  // namespace

bool ShopInfoManager::decoInfoToObj(Shop* shop, int floor, const std::string& text) const {
  const StateText received(text, LAYOUT);
  const StateElement& layout = received.root();
  const int sizeH = layout.number(SIZE_H);
  const int sizeV = layout.number(SIZE_V);
  // The game would save an empty floor over the player's.
  if (!received.isReadable() || !isSize(sizeH) || !isSize(sizeV)) return false;

  // All checks are done by now, so a refused text leaves the floor as it was.
  shop->removePlaced();
  shop->sizeH = sizeH;
  shop->sizeV = sizeV;
  // Set before the objects are read, because checkVersion is handed the shop.
  shop->version = layout.number({nullptr, "ver"});
  const int background = layout.number(BACKGROUND_ID);
  // A background of 6 or -1 becomes 0.
  shop->bgId = shop->paidBgId = background >= 0 && background < BACKGROUNDS ? background : 0;
  for (const auto& one : COVERINGS) {
    Covering& covering = shop->*one.field;
    covering.id = layout.number(one.id);
    covering.grade = layout.number(one.grade);
    // An unknown covering falls back to number 0 but keeps its grade.
    if (!getItemInfoById(one.floor, one.kind, covering.id)) covering.id = 0;
    // What comes from the saved layout counts as paid.
    covering.paidId = covering.id;
    covering.paidGrade = covering.grade;
  }

  const Placing placing{*this, layout, shop, floor};
  placing.read(WALL_ACC, shop->wallAccList);
  placing.read(OUTER_WALL_ACC, shop->outerWallAccList);
  placing.read(FLOOR_TILE, shop->floorTileList);
  placing.read(FLOOR_ACC, shop->floorAccList);
  placing.read(CLEANER, shop->cleanerList);
  placing.read(TOGO_TABLE, shop->togoTableList);
  placing.read(PET_HOUSE, shop->petHouseList);
  placing.read(CASHIER, shop->cashierList);
  placing.read(OVEN, shop->ovenList);
  placing.read(CHAIR, shop->chairList);
  placing.read(TABLE, shop->tableList);
  placing.read(FOOD_TABLE, shop->foodTableList);
  std::vector<engine::Ref<SocialOvenDeco>> stands;
  placing.read(SOCIAL_OVEN, stands);
  // A shop has room for one stand, so further ones in the text are dropped.
  if (!stands.empty()) shop->socialOven = stands.front();
  return true;
}

std::string ShopInfoManager::decoInfoToXml2(const Shop* shop) const {
  // Without a size there is no floor to write, and the empty text says so.
  if (shop->sizeH < 1) return {};
  const StateLine layout = layoutOf(*shop, true);
  std::string text = layout.opening();
  text += lines(shop->wallAccList) + lines(shop->outerWallAccList) + lines(shop->floorAccList);
  text += lines(shop->cleanerList) + lines(shop->togoTableList) + lines(shop->petHouseList);
  text += lines(shop->tableList) + lines(shop->floorTileList) + lines(shop->chairList);
  text += lines(shop->ovenList) + line(shop->socialOven) + lines(shop->cashierList);
  // unknownThings already consists of finished lines and goes in unchanged.
  return text + lines(shop->foodTableList) + shop->unknownThings + layout.closing();
}

std::string ShopInfoManager::decoInfoToXmlForStorage2(const Shop* shop) const {
  if (shop->sizeH < 1) return {};
  // Without the coverings, which are written with their default values.
  const StateLine layout = layoutOf(*shop, false);
  std::string text = layout.opening();
  for (const auto& accessory : shop->floorAccList) {
    // Of the accessories, only those with a part are written. Tables, chairs and what hangs on the
    // walls are left out altogether.
    if (accessory->hasPart()) text += line(*accessory);
  }
  text += lines(shop->petHouseList) + entranceLine(*shop);
  text += lines(shop->ovenList) + line(shop->socialOven) + lines(shop->cashierList);
  return text + layout.closing();
}
