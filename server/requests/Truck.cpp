/*
 * Runs the food truck: its cooking, its boost, its sales and its parts. The handlers in ROWS
 * mostly build a Truck for the request, which is a Stall set up with the truck's own names, and
 * work on its dishes through that. A dish has "qty" portions, and "touch" is how many of them are
 * known to be sold. countTruckSales and sellRest raise "touch", and sellOut lets the dish go once
 * it has reached "qty".
 */
#include "server/requests/Truck.h"

#include <algorithm>

#include "Classes/rules/Cooking.h"
#include "Classes/rules/Pets.h"
#include "Classes/rules/Truck.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Earnings.h"
#include "server/requests/Events.h"
#include "server/requests/Parts.h"
#include "server/requests/Pets.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/Shown.h"
#include "server/requests/Stall.h"
#include "server/requests/Upgrades.h"

namespace server {
namespace {

// boostTruck opens the list "truckCookingInfo" by itself, so the names there have to match these.
constexpr Stall::Kind KIND{.file = "info/cook/truck_food_info.xml",
                           .cookings = "truckCookingInfo",
                           .cooking = "truckCooking",
                           .foods = "truckFoodInfo",
                           .food = "truckFood",
                           .slots = "truckCookingSlot"};

class Truck : public Stall {
 public:
  // The boost's end and the cat's portions are read when the Truck is built. One that was built
  // before either changed still works with the old values.
  explicit Truck(Exchange& exchange)
      : Stall(exchange, KIND, boostEndOf(exchange.player, 0, rules::UPGRADE_FOOD_TRUCK, 0),
              rules::portionsOfCat(levelOfPet(exchange.game, exchange.player, rules::CAT))) {}

  // Answers how many of its portions are sold that nobody has told of before.
  std::int64_t sell(pugi::xml_node dish, std::int64_t sold) {
    // `sold` is a total, not an increase. It can't lower "touch" or lift it above "qty", so a
    // repeated report brings nothing: from 20 of 50, a report of 35 answers 15, the same again
    // answers 0, and 80 then answers 15.
    const std::int64_t before = valueOf(dish, "touch");
    const std::int64_t now = std::clamp(sold, before, valueOf(dish, "qty"));
    setValue(dish, "touch", now);
    keep();
    return now - before;
  }
};

// --- Cooking

void buySlot(Exchange& exchange) {
  if (Premises(exchange.player, 0).level(rules::UPGRADE_FOOD_TRUCK, 0) == 0)
    throw Refusal{NOT_POSSIBLE, {"푸드 트럭이 고장나 있습니다.", "The food truck is broken."}};
  Truck(exchange).buySlot();
}

// For what the game has shown.
void startCooking(Exchange& exchange) {
  const Fields& fields = exchange.fields;
  Truck truck(exchange);
  const Stall::Recipe recipe = truck.recipe(fields.amount("foodId"));
  if (Premises(exchange.player, 0).level(rules::UPGRADE_FOOD_TRUCK, 0) < recipe.level)
    throw Refusal{NOT_POSSIBLE, {"아직 만들 수 없는 요리입니다.", "The truck can't cook this yet."}};
  // The cost is worked out with the discount that the request names, before that is checked. All
  // checks come before truck.cook, so no dish is begun with wrong numbers.
  const std::int64_t discount = fields.amount("discount");
  const std::int64_t gold = rules::costOfCooking(recipe.cost, recipe.portions, discount);
  if (fields.amount("qty") != recipe.portions) refuseDamaged("qty");
  // The recipe's own discount and the event's add up: 10 and 20 allow up to 30. A smaller one is
  // accepted too, as long as the gold fits it.
  if (discount > recipe.discount + mostOfEvents(exchange.game, {{rules::EVENT_TRUCK_COOKING_SALE}}))
    refuseDamaged("discount");
  if (fields.amount("gold") != gold) refuseDamaged("gold");
  truck.cook(recipe, gold);
}

void throwAway(Exchange& exchange) {
  Truck(exchange).throwAway();
}

void finishEarly(Exchange& exchange) {
  Truck(exchange).finishNow();
}

// The request names only the dish. It is the one on the truck.
void finishInTime(Exchange& exchange) {
  Truck truck(exchange);
  const pugi::xml_node cooking = truck.first();
  // A request that names another dish than the first one is refused before anything changes.
  if (valueOf(cooking, "foodId") != exchange.fields.number("foodId")) refuseUnfinished();
  truck.finishInTime(cooking);
}

void boostTruck(Exchange& exchange) {
  // The boost comes first, since it refuses while another one is running, and the dishes must not
  // be hurried then.
  startBoost(exchange, "upgradeInfo", {{"category", rules::UPGRADE_FOOD_TRUCK}, {"itemId", 0}});
  Records cookings(exchange.player, "truckCookingInfo", "truckCookingInfo", "truckCooking");
  // This shortens what is cooking already. For later dishes, the constructor of Truck hands the
  // boost's end to Stall.
  for (const pugi::xml_node cooking : cookings.all()) hurry(cooking, exchange.game.now());
  cookings.keep(exchange.player);
}

// --- Selling

// A viroru for each portion that is left. Since the last report guests may have bought some of those that it
// hasn't told yet, so there may be fewer.
void sellRest(Exchange& exchange) {
  Truck truck(exchange);
  const pugi::xml_node dish = truck.requested();
  const std::int64_t left = valueOf(dish, "qty") - valueOf(dish, "touch");
  const std::int64_t portions = exchange.fields.amount("cash");
  if (valueOf(dish, "status") != Truck::DONE || valueOf(dish, "slotId") != 0) refuseUnfinished();
  // With 50 portions and 20 of them sold, the request may buy 1 to 30.
  if (portions < 1 || portions > left) refuseDamaged("cash");
  exchange.player.pay("cash", portions);
  // sell expects the new total, so 30 portions on top of 20 are passed as 50.
  truck.sell(dish, valueOf(dish, "touch") + portions);
  exchange.player.earn("gold", portions * truck.recipeOf(dish).price);
}

// The dish leaves the truck, for experience and perhaps one thing that was drawn.
void sellOut(Exchange& exchange) {
  Truck truck(exchange);
  const pugi::xml_node dish = truck.first();
  // Read while the dish is still there, because the rewards are counted from it after it has been
  // removed.
  const std::int64_t portions = valueOf(dish, "qty");
  if (valueOf(dish, "status") != Truck::DONE || valueOf(dish, "touch") < portions)
    throw Refusal{NOT_POSSIBLE, {"아직 다 팔리지 않았습니다.", "The truck hasn't sold everything yet."}};
  truck.remove(dish);
  exchange.player.earn("exp", portions);
  exchange.player.earn("done.truckCookingCnt", portions);
  const auto luck = static_cast<int>(Premises(exchange.player, 0).level(rules::UPGRADE_FOOD_TRUCK, 0));
  // Too few portions set the most viroru that may be drawn to 0. Both draws count towards the same
  // limit of one thing, so a viroru together with a part is refused.
  const int things = drawAmount(exchange, rules::VIRORU,
                                portions < rules::PORTIONS_FOR_VIRORU ? 0 : rules::viroruOfTruck(luck)) +
                     drawNeededPart(exchange, rules::UPGRADE_FOOD_TRUCK, rules::TRUCK_PART);
  if (things > 1) refuseDamaged("truckItem");
}

// --- Its parts

void buyTruckParts(Exchange& exchange) {
  buyParts(exchange, rules::UPGRADE_FOOD_TRUCK, rules::TRUCK_PART);
}

void buyTruckPart(Exchange& exchange) {
  buyNeededPart(exchange, rules::UPGRADE_FOOD_TRUCK, rules::TRUCK_PART);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {6051, Proof::Signed, "cook in the food truck", "", "", "", startCooking},
    {6052, Proof::Signed, "throw a truck's dish away", "", "", "", throwAway},
    {6053, Proof::Signed, "finish a truck's dish early", "", "", "", finishEarly},
    {6054, Proof::Signed, "a truck's dish is ready", "", "", "", finishInTime},
    {6055, Proof::Signed, "buy the truck's cooking slot", "", "", "", buySlot},
    {6056, Proof::Reported, "food truck sold out", "done.truckSaleCnt=1", "", "", sellOut},
    {6057, Proof::Signed, "boost the food truck", "", "", "", boostTruck},
    {6058, Proof::Signed, "buy truck parts", "", "", "", buyTruckParts},
    {6059, Proof::Signed, "buy a truck part", "", "", "", buyTruckPart},
    {6060, Proof::Signed, "sell the rest of the truck's dish", "", "", "", sellRest},
};

}  // namespace

void countTruckSales(Exchange& exchange) {
  const std::int64_t sold = exchange.fields.amount("foodTruckTouch");
  if (sold == 0) return;
  Truck truck(exchange);
  // This has to come before first(), which is asked for a dish below.
  if (truck.count() == 0) return;
  const pugi::xml_node dish = truck.first();
  // Guests can be buying a dish whose own "is ready" request hasn't come. If it is long due, it is
  // finished here, so that the status read next is DONE and its sales count.
  if (truck.isLongDue(dish)) truck.finishInTime(dish);
  // Sales of a dish that isn't done are passed over without a refusal. Otherwise only the new
  // portions count: 15 at a price of 8 make 120 gold due.
  if (valueOf(dish, "status") == Truck::DONE)
    expectPayment(exchange, truck.sell(dish, sold) * truck.recipeOf(dish).price);
}

const Feature features::truck = {
    .rows = ROWS,
    .values = "truckCookingSlot",
    .states = {{4, "truckFoodInfo"}, {7, "truckCookingInfo"}},
};

}  // namespace server
