#include "server/requests/Decoration.h"

#include <algorithm>
#include <string>

#include "Classes/rules/Furniture.h"
#include "Classes/rules/Machines.h"
#include "Classes/rules/Restaurant.h"
#include "Classes/rules/Sales.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Events.h"
#include "server/requests/Floor.h"
#include "server/requests/Premises.h"
#include "server/requests/Shop.h"
#include "server/requests/Takeout.h"

namespace server {
namespace {

// --- what stands on a floor or lies in the storage. The id: kind, whose floor's list, id, grade.

struct Element {
  const char* name;
  ShopKind kind;
  int floor = 0;  // 2: the one that it stands on
};

constexpr Element PLACED[] = {
    {"wc", SHOP_WALL_ACC},   {"oc", SHOP_OUTER_WALL_ACC, 1}, {"fc", SHOP_FLOOR_ACC},
    {"cl", SHOP_CLEANER},    {"tg", SHOP_TOGO_TABLE},        {"ph", SHOP_PET_HOUSE},
    {"ta", SHOP_TABLE},      {"ti", SHOP_FLOOR_TILE},        {"ch", SHOP_CHAIR},
    {"ov", SHOP_OVEN, 2},    {"ca", SHOP_CASHIER, 2},        {"so", SHOP_SOCIAL_OVEN},
    {"ft", SHOP_FOOD_TABLE},
};

// Attributes of the floor, 0 when they are missing; the grade's has a `g` behind.
constexpr Element COVERINGS[] = {
    {"wa", SHOP_WALL},          {"fl", SHOP_FLOOR},         {"fe", SHOP_FENCE},   {"bg", SHOP_BACKGROUND},
    {"st", SHOP_BACKGROUND, 1}, {"ow", SHOP_OUTER_WALL, 1}, {"do", SHOP_DOOR, 1},
};

constexpr Element STORED[] = {
    {"ft", SHOP_FOOD_TABLE},    {"ch", SHOP_CHAIR},
    {"ta", SHOP_TABLE},         {"fc", SHOP_FLOOR_ACC},
    {"cl", SHOP_CLEANER},       {"tg", SHOP_TOGO_TABLE},
    {"ti", SHOP_FLOOR_TILE},    {"wc", SHOP_WALL_ACC},
    {"fl", SHOP_FLOOR},         {"wa", SHOP_WALL},
    {"fe", SHOP_FENCE},         {"ba", SHOP_BACKGROUND},
    {"st", SHOP_BACKGROUND, 1}, {"do", SHOP_DOOR, 1},
    {"ow", SHOP_OUTER_WALL, 1}, {"oc", SHOP_OUTER_WALL_ACC, 1},
};

Thing decoration(const Element& element, int floor, std::int64_t id, std::int64_t grade) {
  return {Thing::DECORATION, {element.kind, element.floor == 2 ? floor : element.floor, id, grade}};
}

void countPlaced(const Fields& layout, int floor, Things& things) {
  for (const Element& element : PLACED)
    for (const Fields& item : layout.elements(element.name))
      add(things,
          decoration(element, floor, item.attribute("i"), gradeOfPlaced(element.name, item.attribute("g"))));
  for (const Element& element : COVERINGS) {
    if (!isCovering(element.name, floor)) continue;
    const std::string grade = element.name + std::string("g");
    add(things, decoration(element, floor, layout.attribute(element.name), layout.attribute(grade.c_str())));
  }
}

void countStored(const Fields& storage, int floor, Things& things) {
  for (const Element& element : STORED)
    for (const Fields& item : storage.elements(element.name))
      add(things, decoration(element, floor, item.attribute("i"), item.attribute("g")), item.attribute("c"));
}

// --- buying and selling

Shop shopOf(const Exchange& exchange, const Thing& thing) {
  const auto [kind, floor, id, grade] = thing.id;
  return Shop(exchange.game, static_cast<int>(floor), static_cast<ShopKind>(kind));
}

// Of what the shop has; refuses for anything else.
ShopItem entryOf(const Exchange& exchange, const Thing& thing) {
  return shopOf(exchange, thing).item(thing.id[2], thing.id[3]);
}

// The staff's places, the door, and what belongs to the house never leave it.
bool isFixed(const Thing& thing) {
  switch (thing.id[0]) {
    case SHOP_OVEN:
    case SHOP_CASHIER:
    case SHOP_PET_HOUSE:
      return true;
    case SHOP_FLOOR_TILE:
      return thing.id[2] == 0;
    case SHOP_FLOOR_ACC:
      return rules::isMachine(thing.id[2]);
    default:
      return false;
  }
}

// What has left floor and storage was sold. Answers the gold for it. The game leaves out what it doesn't know
// any more, whatever that was.
std::int64_t sell(Exchange& exchange) {
  std::int64_t gold = 0;
  for (const auto& [thing, count] : exchange.things.takeGone(Thing::DECORATION)) {
    const std::optional<ShopItem> item = shopOf(exchange, thing).find(thing.id[2], thing.id[3]);
    if (item && isFixed(thing)) {
      throw Refusal{NOT_POSSIBLE, {"판매할 수 없는 물건입니다.", "This can't be sold."}};
    }
    if (item) gold += count * rules::soldFor(item->price);
  }
  return gold;
}

void sellStored(Exchange& exchange) {
  exchange.player.earn("gold", sell(exchange));
}

// --- raising what stands there

// A grade that brings no more reputation than the thing has by itself is skipped.
std::int64_t nextGrade(const Exchange& exchange, Thing thing) {
  std::int64_t& grade = thing.id[3];
  const bool isFirst = grade == 0;
  const int reputation = entryOf(exchange, thing).reputation;
  do {
    if (++grade > rules::BEST_FURNITURE) refuseDamaged("grade");
  } while (isFirst && entryOf(exchange, thing).reputation <= reputation);
  return grade;
}

// Some pieces of one thing leave, and come back with their next grade.
void raisePieces(Exchange& exchange) {
  const Things came = exchange.things.came(Thing::DECORATION);
  const Things gone = exchange.things.gone(Thing::DECORATION);
  if (gone.size() != 1) refuseDamaged("decoInfo");
  const auto& [before, count] = *gone.begin();
  Thing raised = before;
  raised.id[3] = nextGrade(exchange, before);
  if (came != Things{{raised, count}}) refuseDamaged("decoInfo");
  const int price = entryOf(exchange, raised).price.count - rules::goldFor(entryOf(exchange, before).price);
  if (price <= 0) refuseDamaged("itemId");
  if (exchange.fields.amount("price") != price * count) refuseDamaged("price");
  exchange.player.pay("gold", price * count);
  exchange.things.take(before, count);
  exchange.things.give(raised, count);
}

// --- the floor

std::int64_t boughtSides(const Player& player, int floor) {
  const std::int64_t sides = player.number(onFloor(floor, "sizeIndex"));
  return floor == 0 ? sides : std::max<std::int64_t>(rules::SMALLEST_CAFE, sides);
}

// Ground, walls and background belong to the saved layout that is in use.
void keepGrounds(Exchange& exchange, int floor) {
  const std::int64_t layout = exchange.fields.amount("storageIndex");
  const Premises premises(exchange.player, floor);
  constexpr std::pair<const char*, const char*> grounds[] = {
      {"bgId", "bg"}, {"outerWallId", "ow"}, {"floorId", "fl"}, {"wallId", "wa"}};
  for (const auto& [name, attribute] : grounds) {
    if (premises.hasCovering(attribute))
      exchange.player.set(onFloor(floor, name + std::to_string(layout + 1)), premises.covering(attribute));
  }
}

void saveLayout(Exchange& exchange) {
  const int floor = floorOf(exchange);
  Deal deal;
  const Things bought = exchange.things.came(Thing::DECORATION);
  for (const auto& [thing, count] : bought) {
    if (thing.id[3] != 0) refuseDamaged("itemGrade");  // what is new has no star yet
    const ShopItem item = entryOf(exchange, thing);
    const std::int64_t share = 100 - discountOn(item.theme, exchange.game);
    deal.buy({item.price.good, static_cast<int>(item.price.count * share / 100)}, count);
    exchange.player.earn("exp", item.exp * count);
    exchange.things.give(thing, count);
    if (thing.id[0] == SHOP_OVEN) expectTakeout(exchange, floor, thing.id[2]);
  }
  // What was bought first may have brought the level for the rest.
  for (const auto& [thing, count] : bought) {
    const Shop shop = shopOf(exchange, thing);
    shop.checkSale(exchange.player, shop.item(thing.id[2]));
  }
  deal.gold -= sell(exchange);
  deal.close(exchange);
  keepGrounds(exchange, floor);
}

// Sizes are sold one after the other; the request numbers them from 15 tiles along both walls together.
void expand(Exchange& exchange) {
  constexpr std::int64_t unnumbered = 15;
  const int floor = floorOf(exchange);
  Player& player = exchange.player;
  const std::int64_t sides = boughtSides(player, floor) + 1;
  const Shop sizes(exchange.game, floor, SHOP_SIZE);
  const pugi::xml_node next = sizes.size(sides);
  if (!next || exchange.fields.amount("index") + unnumbered != sides) refuseDamaged("index");
  const ShopItem item = Shop::read(next);
  if (player.number("level") < item.level) {
    throw Refusal{NOT_POSSIBLE, {"아직 확장할 수 없습니다.", "You can't expand this floor yet."}};
  }
  Shop::checkManager(player, item);
  if (floor == 1 && sides > boughtSides(player, 0)) {
    throw Refusal{NOT_POSSIBLE,
                  {"먼저 1층 매장을 확장해야 합니다.", "The first floor has to be larger first."}};
  }
  player.pay(item.price);
  for (int kind = 0; kind < 3; ++kind)
    player.pay({rules::STORE_PART + kind, next.attribute("item").as_int()});
  player.earn("exp", item.exp);
  player.set(onFloor(floor, "sizeIndex"), sides);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {11025, Proof::Counted, "save decoration", "", "",
     "@decoInfo storageInfo foodInfo cafe.foodInfo=foodInfo2 tutorial", saveLayout},
    {1205, Proof::Signed, "expand a floor", "", "", "@decoInfo", expand},
    {1015, Proof::Counted, "sell stored decoration", "", "", "storageInfo", sellStored},
    {14016, Proof::Counted, "raise decoration", "", "", "@decoInfo", raisePieces},
};

}  // namespace

// Each tile has room for one thing, and for a rug below it; the two back walls hold one at each tile.
bool isPiledUp(const Premises& premises) {
  const std::int64_t tiles = premises.columns() * premises.rows();
  std::int64_t things = 0;
  for (const char* kind : {"fc", "cl", "tg", "ph", "ta", "ch", "ov", "ca", "so", "ft"})
    things += premises.count(kind);
  return things > tiles || premises.count("ti") > tiles ||
         premises.count("wc") > premises.columns() + premises.rows();
}

void checkGround(const Exchange& exchange, const Player& before) {
  for (const int floor : {0, 1}) {
    const std::string layout = onFloor(floor, "decoInfo");
    if (exchange.player.text(layout) == before.text(layout)) continue;
    // Nobody furnishes what they can't get to.
    if (before.text(layout).empty() && floor == 1 &&
        Premises(exchange.player, 0).level(rules::UPGRADE_STAIR, 0) == 0)
      refuseDamaged("floor");
    const Premises premises(exchange.player, floor);
    const bool isFloor = premises.columns() > 0 && premises.rows() > 0;
    if (!isFloor || premises.columns() + premises.rows() > boughtSides(exchange.player, floor) ||
        isPiledUp(premises))
      refuseDamaged("decoInfo");
  }
}

const Feature features::decoration = {
    .rows = ROWS,
    .holders = {{"decoInfo", "di", countPlaced}, {"storageInfo", "di", countStored}},
    .values = "storageIndex storageCnt sizeIndex friendStorage bgId*3 floorId*3 wallId*3",
    .states = {{0, "decoInfo"}, {8, "storageInfo"}},
};

}  // namespace server
