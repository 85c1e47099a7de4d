/*
 * Lets a boat come for an order of dishes, be loaded box by box and leave, and sells the parts for
 * its upgrade. A visit lives in the player's values: two times, and for each row a chef, a food, a
 * count and a bit mask of loaded boxes. setOrder starts one from what the game drew, callBoat
 * moves it to the present for a price, and load sells boxes and sets their bits. completeOrder
 * wants every mask full and then clears both times, which makes room for the next order. ROWS
 * leads from a request's opcode to these methods.
 */
#include "server/requests/Boat.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cctype>
#include <set>
#include <string>

#include "Classes/rules/Boat.h"
#include "Classes/rules/Delivery.h"
#include "Classes/rules/Pets.h"
#include "Classes/rules/Prices.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/Recipes.h"
#include "server/requests/Shown.h"
#include "server/requests/Trips.h"

namespace server {
namespace {

// --- The visit, as the player's record has it: "boatArrivalTime", "boatCnt3"

constexpr const char* TIMES[] = {"arrivalTime", "departureTime"};
// The last part of the names, both in the record and in the answer: for row 0, "Cnt" is "boatCnt1"
// in the record and "order1Cnt" to the game. Status is a mask with one bit for each loaded box.
constexpr const char* ROW[] = {"ChefId", "FoodId", "Cnt", "Status"};

// Raises the first letter after "boat", so that "arrivalTime" gives "boatArrivalTime". Names such
// as "Cnt" pass through unchanged.
std::string stored(const char* name) {
  std::string value = std::string("boat") + name;
  value[4] = static_cast<char>(std::toupper(value[4]));
  return value;
}
// Rows count from 0 in the code and from 1 in the names, so row 0 of "Status" is "boatStatus1".
std::string stored(const char* name, int row) {
  return stored(name) + std::to_string(row + 1);
}
std::string told(const char* name, int row) {
  return "order" + std::to_string(row + 1) + name;
}

// Without a visit the game draws the next order.
void tellVisit(Exchange& exchange) {
  const Player& player = exchange.player;
  std::string values;
  // A departure time of 0 marks that there is no visit, as completeOrder leaves it. The signed
  // text then stays empty.
  if (player.number("boatDepartureTime") > 0) {
    for (const char* time : TIMES) values += element(time, player.text(stored(time)));
    for (int row = 0; row < rules::BOAT_ROWS; ++row)
      for (const char* value : ROW) values += element(told(value, row), player.text(stored(value, row)));
  }
  exchange.answer.addSigned("boatOrderInfo", values, player.text("sessionId"));
}

// The kitchen's dish that a row asks for. Both the sale and the experience are reckoned from it.
Thing dishOf(const Player& player, int row) {
  return {Thing::DISH, {0, player.number(stored("ChefId", row)), player.number(stored("FoodId", row))}};
}

// Refuses unless it lies at the dock, or lay there when a report was made that comes late.
void checkDocked(const Exchange& exchange) {
  const std::int64_t now = exchange.game.now();
  // The two sides use different clocks: the departure is held against the time at which the
  // loading was told, the arrival against the present. Each allows LATENESS. After completeOrder
  // the departure is 0, so that an order can't be completed twice.
  if (exchange.player.number("boatDepartureTime") + LATENESS <= toldAt(exchange) ||
      exchange.player.number("boatArrivalTime") - LATENESS > now)
    refuseTrip();
}

// --- The next order

// What can be drawn, whatever level the kitchen's cat had.
bool isAppetite(std::int64_t portions, int chef, int food, int recipeLevel) {
  // The appetite and the cat's level don't come with the order, so each pair of them is tried
  // until one gives exactly the portions told. The search starts at -1, one below level 0.
  for (int cat = -1; cat <= rules::HIGHEST_PET_LEVEL; ++cat)
    for (int appetite = 0; appetite <= rules::BIGGEST_BOAT_APPETITE; ++appetite)
      if (portions == rules::boatPortions(chef, food, recipeLevel, rules::portionsOfCat(cat), appetite))
        return true;
  return false;
}

// The last one is over then: the boat has left, or taken all of it along.
void setOrder(Exchange& exchange) {
  Player& player = exchange.player;
  const Fields& order = exchange.fields;
  const std::int64_t now = exchange.game.now();
  const std::int64_t level = levelOfVehicle(player, rules::UPGRADE_BOAT);
  // The departure may still be up to LATENESS ahead, for a game whose clock runs a little early. A
  // completed order has a departure of 0 and never stands in the way.
  if (player.number("boatDepartureTime") > now + LATENESS) refuseTrip();
  const Premises premises(player, 0);
  std::set<std::int64_t> chefs;
  for (int row = 0; row < rules::BOAT_ROWS; ++row) {
    const std::int64_t chef = order.amount(told("ChefId", row));
    const std::int64_t food = order.amount(told("FoodId", row));
    const std::int64_t portions = order.amount(told("Cnt", row));
    checkRecipe(exchange, 0, chef, chef, food);
    const Recipe recipe = recipeOf(exchange, 0, chef, food);
    const auto [first, last] = rules::boatRecipes(level, premises.level(rules::UPGRADE_CHEF, chef));
    // The boat's level and the chef's level together bound which places in the chef's recipes can
    // be ordered, both ends included.
    if (recipe.place < first || recipe.place > last) refuseDamaged(told("FoodId", row));
    if (!isAppetite(portions, static_cast<int>(chef), static_cast<int>(food), recipe.level))
      refuseDamaged(told("Cnt", row));
    chefs.insert(chef);
    player.set(stored("ChefId", row), chef);
    player.set(stored("FoodId", row), food);
    player.set(stored("Cnt", row), portions);
    // The mask has to start empty, or boxes of the last visit would count as loaded in this one.
    player.set(stored("Status", row), 0);
  }
  // The rows have to spread over the chefs: with two "ov" in the kitchen, two different chefs must
  // appear, if there are that many rows. More than BOAT_ROWS of them ask for no more than one chef
  // to a row.
  if (static_cast<std::int64_t>(chefs.size()) <
      std::min<std::int64_t>(premises.count("ov"), rules::BOAT_ROWS))
    refuseDamaged("order1ChefId");
  // The stay begins when the wait ends. With a wait of 600 seconds and a stay of 300, the boat
  // arrives at now + 600 and leaves at now + 900.
  player.set("boatArrivalTime", now + rules::BOAT_WAIT[level]);
  player.set("boatDepartureTime", now + rules::BOAT_WAIT[level] + rules::BOAT_STAY[level]);
  tellVisit(exchange);
}

// The price follows from the seconds left until the arrival. The departure is set anew as well, so
// the boat stays its full time from now on, not until the time planned before.
void callBoat(Exchange& exchange) {
  Player& player = exchange.player;
  const std::int64_t now = exchange.game.now();
  const std::int64_t level = levelOfVehicle(player, rules::UPGRADE_BOAT);
  if (player.number("boatDepartureTime") == 0) refuseTrip();
  payNotToWait(exchange, player.number("boatArrivalTime") - now, rules::priceToFinishUpgrade);
  player.set("boatArrivalTime", now);
  player.set("boatDepartureTime", now + rules::BOAT_STAY[level]);
}

// --- Boxes

void load(Exchange& exchange, const std::array<std::int64_t, rules::BOAT_ROWS>& boxes) {
  // Takes one mask for each row, holding just the boxes to add. Both loading requests end here, so
  // that the same checks hold for one box and for several.
  Player& player = exchange.player;
  checkDocked(exchange);
  for (int row = 0; row < rules::BOAT_ROWS; ++row) {
    const std::int64_t loaded = player.number(stored("Status", row));
    // A mask above the full row names boxes that don't exist, and a bit shared with the stored
    // mask would sell a box twice.
    if (boxes[row] > rules::FULL_BOAT_ROW || (boxes[row] & loaded) != 0) refuseTrip();
    const int count = std::popcount(static_cast<std::uint64_t>(boxes[row]));
    if (count == 0) continue;
    // Each box holds the row's Cnt portions. With box mask 1 stored and 2 added, one box is sold
    // and the mask becomes 3.
    player.earn("gold", sellOrder(exchange, dishOf(player, row), count * player.number(stored("Cnt", row))));
    player.set(stored("Status", row), loaded | boxes[row]);
  }
}

void loadOne(Exchange& exchange) {
  const std::int64_t box = exchange.fields.amount("box");
  // Keeps the row reckoned from the box within the array below.
  if (box >= rules::BOAT_ROWS * rules::BOAT_BOXES) refuseDamaged("box");
  std::array<std::int64_t, rules::BOAT_ROWS> boxes{};
  // Boxes are numbered row by row, and the remainder is taken before the shift. Box BOAT_BOXES + 1
  // is the second of the second row: index 1, with mask 2.
  boxes[box / rules::BOAT_BOXES] = 1 << box % rules::BOAT_BOXES;
  load(exchange, boxes);
}

void loadSeveral(Exchange& exchange) {
  std::array<std::int64_t, rules::BOAT_ROWS> boxes{};
  // These fields are the boxes being added, not the row's new state: load refuses bits that are
  // set already.
  for (int row = 0; row < rules::BOAT_ROWS; ++row)
    boxes[row] = exchange.fields.amount("status" + std::to_string(row + 1));
  load(exchange, boxes);
}

// --- All boxes are loaded

// One thing. What the better boats bring isn't the first one's.
void drawBonus(Exchange& exchange, std::int64_t level) {
  // At level 1 the allowance for diamonds and coupons is 0, and a store part is out of reach. The
  // part needs a cafe besides, which shows in floor 1 having columns.
  const bool isBetter = level > 1;
  const bool hasCafe = Premises(exchange.player, 1).columns() > 0;
  const int things = drawAmount(exchange, rules::VIRORU, rules::mostLuck(exchange.player.number("level"))) +
                     drawAmount(exchange, rules::DIAMOND, isBetter ? 1 : 0) +
                     drawAmount(exchange, rules::MASTERY_COUPON, isBetter ? 1 : 0) +
                     drawRecipePiece(exchange) + drawPart(exchange, rules::STORE_PART, isBetter && hasCafe);
  // The draws are added up, so none at all is refused just as two are.
  if (things != 1) refuseDamaged("cash");
}

void completeOrder(Exchange& exchange) {
  Player& player = exchange.player;
  checkDocked(exchange);
  std::int64_t worth = 0;
  for (int row = 0; row < rules::BOAT_ROWS; ++row) {
    // One missing box in any row stops the whole order before anything is earned.
    if (player.number(stored("Status", row)) != rules::FULL_BOAT_ROW) refuseTrip();
    worth += player.number(stored("Cnt", row)) * priceOfPortion(exchange, dishOf(player, row));
  }
  player.earn("exp", rules::expOfBoatOrder(worth));
  drawBonus(exchange, levelOfVehicle(player, rules::UPGRADE_BOAT));
  const std::int64_t gold = exchange.fields.amount("gold");
  // The gold told by the game may be at most one for each second the boat would still have stayed,
  // plus LATENESS. With 500 seconds left that is 500 + LATENESS. The times are cleared only after
  // this, since the limit needs the departure.
  if (gold > player.number("boatDepartureTime") - exchange.game.now() + LATENESS) refuseDamaged("gold");
  player.earn("gold", gold);
  player.set("boatArrivalTime", 0);
  player.set("boatDepartureTime", 0);
}

// --- Parts

[[noreturn]] void refuseParts() {
  throw Refusal{NOT_POSSIBLE, {"보트 부품이 더 필요하지 않습니다.", "The boat needs no parts."}};
}

void buyPart(Exchange& exchange) {
  // The request counts the kinds from 0, the record's "boatItem1" from 1.
  const std::int64_t kind = exchange.fields.amount("itemId") + 1;
  if (kind > rules::namesOf(rules::BOAT_PART).kinds || !needsBoatPart(exchange.player, kind)) refuseParts();
  // One scroll takes the place of the price in cash.
  if (exchange.fields.amount("scroll") > 0) {
    exchange.player.pay("scroll", 1);
  } else {
    exchange.player.pay("cash", rules::PART_PRICE);
  }
  exchange.player.earn("boatItem" + std::to_string(kind), 1);
}

// All that is missing for the boat's next level.
void buyMissingParts(Exchange& exchange) {
  // The number needed holds for each kind alike and depends on the boat's present level.
  const std::int64_t needed = rules::partsForBoat(Premises(exchange.player, 0).level(rules::UPGRADE_BOAT, 0));
  std::int64_t bought = 0;
  for (int kind = 1; kind <= rules::namesOf(rules::BOAT_PART).kinds; ++kind) {
    const std::string part = "boatItem" + std::to_string(kind);
    const std::int64_t missing = needed - exchange.player.number(part);
    // A surplus of one kind is skipped, so it doesn't lower the price of another. If 5 are needed
    // and the player has 6, 3 and 0 of three kinds, then 0 + 2 + 5 = 7 are paid for.
    if (missing <= 0 || !needsBoatPart(exchange.player, kind)) continue;
    exchange.player.earn(part, missing);
    bought += missing;
  }
  if (bought == 0) refuseParts();
  exchange.player.pay("cash", bought * rules::PART_PRICE);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1035, Proof::Session, "the boat's visit", "", "", "", tellVisit},
    {1036, Proof::Signed, "the boat's next order", "", "", "", setOrder},
    {1039, Proof::Signed, "have the boat here now", "", "", "", callBoat},
    {1061, Proof::Reported, "load a box", "", "", "", loadOne},
    {1066, Proof::Reported, "load boxes", "", "", "", loadSeveral},
    {1085, Proof::Signed, "the boat leaves full", "done.boatOrderCnt=1", "", "", completeOrder},
    {1088, Proof::Signed, "buy a boat part", "", "", "", buyPart},
    {1092, Proof::Signed, "buy boat parts", "", "", "", buyMissingParts},
};

}  // namespace

// Reads the boat's level and whether an upgrade is running from the player's upgrade records, and
// leaves the decision to the rules. A running upgrade is one with an end time above 0.
bool needsBoatPart(const Player& player, std::int64_t kind) {
  const Records levels(player, "upgradeInfo", "upgradeInfo", "upgrade");
  const pugi::xml_node boat = levels.find({{"category", rules::UPGRADE_BOAT}});
  return rules::needsBoatPart(valueOf(boat, "upgradeLevel"), valueOf(boat, "upgradeEndTime") > 0,
                              player.number("boatItem" + std::to_string(kind)));
}

const Feature features::boat = {
    .rows = ROWS,
};

}  // namespace server
