#include "server/requests/Truck.h"

#include <algorithm>

#include "Classes/rules/Cooking.h"
#include "Classes/rules/Pets.h"
#include "Classes/rules/Prices.h"
#include "Classes/rules/Recipes.h"
#include "Classes/rules/Truck.h"
#include "server/Catalogue.h"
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
#include "server/requests/Stove.h"
#include "server/requests/Upgrades.h"

namespace server {
namespace {

class Truck : public Stove {
 public:
  explicit Truck(Exchange& exchange)
      : Stove(exchange, {exchange.player, "truckCookingInfo", "truckCookingInfo", "truckCooking"},
              boostEndOf(exchange.player, 0, TRUCK, 0)) {}

  void add(std::int64_t endTime, std::int64_t price, std::int64_t portions) {
    Stove::add(m_cookings.findOrAdd({{"slotId", count()}}), endTime, price, portions);
  }
  // Answers how many of its portions are sold that nobody has told of before.
  std::int64_t sell(pugi::xml_node dish, std::int64_t sold) {
    const std::int64_t before = valueOf(dish, "touch");
    const std::int64_t now = std::clamp(sold, before, valueOf(dish, "qty"));
    setValue(dish, "touch", now);
    keep();
    return now - before;
  }
};

// --- Its recipes

struct TruckRecipe {
  std::int64_t level = 0;  // the truck's, from which it can be cooked
  std::int64_t cost = 0;   // of one portion
  std::int64_t price = 0;
  std::int64_t sec = 0;
  std::int64_t portions = 0;  // of one cooking, with what the pet adds
  std::int64_t discount = 0;  // percent, for its stars
};

Records recipesOf(const Player& player) {
  return {player, "truckFoodInfo", "truckFoodInfo", "truckFood"};
}

TruckRecipe recipeOf(const Exchange& exchange, std::int64_t id) {
  const pugi::xml_document file = loadPrices(exchange.game.settings(), "info/cook/truck_food_info.xml");
  const pugi::xml_node listed =
      file.child("foodInfo").find_child_by_attribute("food", "foodId", std::to_string(id).c_str());
  if (!listed) refuseDamaged("foodId");
  const auto number = [&listed](const char* name) { return listed.attribute(name).as_llong(); };
  const Records recipes = recipesOf(exchange.player);
  const std::int64_t cookings = valueOf(recipes.find({{"foodId", id}}), "cookingCnt");
  const int pet = levelOfPet(exchange.game, exchange.player, rules::CAT);
  return {.level = number("level"),
          .cost = number("gold"),
          .price = number("price"),
          .sec = number("sec"),
          .portions = rules::portionsOf(static_cast<int>(number("quantity")), rules::portionsOfCat(pet)),
          .discount = rules::discountOfStars(rules::starsOf(cookings))};
}

void countCooking(Exchange& exchange, pugi::xml_node cooking) {
  Records recipes = recipesOf(exchange.player);
  pugi::xml_node recipe = recipes.findOrAdd({{"foodId", valueOf(cooking, "foodId")}});
  setValue(recipe, "cookingCnt", valueOf(recipe, "cookingCnt") + 1);
  recipes.keep(exchange.player);
}

// --- Cooking

[[noreturn]] void refuseBroken() {
  throw Refusal{NOT_POSSIBLE, {"푸드 트럭이 고장나 있습니다.", "The food truck is broken."}};
}

void buySlot(Exchange& exchange) {
  if (Premises(exchange.player, 0).level(TRUCK, 0) == 0) refuseBroken();
  if (exchange.player.number("truckCookingSlot") >= rules::TRUCK_SLOTS - 1)
    throw Refusal{NOT_POSSIBLE, {"모든 슬롯이 열려 있습니다.", "All slots are open already."}};
  exchange.player.pay(rules::TRUCK_SLOT);
  exchange.player.earn("truckCookingSlot", 1);
}

// For what the game has shown.
void startCooking(Exchange& exchange) {
  const Fields& fields = exchange.fields;
  Truck truck(exchange);
  if (truck.count() > exchange.player.number("truckCookingSlot") || fields.amount("slotId") != truck.count())
    throw Refusal{NOT_POSSIBLE, {"비어있는 슬롯이 없습니다.", "There is no empty queue."}};
  const TruckRecipe recipe = recipeOf(exchange, fields.amount("foodId"));
  if (Premises(exchange.player, 0).level(TRUCK, 0) < recipe.level)
    throw Refusal{NOT_POSSIBLE, {"아직 만들 수 없는 요리입니다.", "The truck can't cook this yet."}};
  const std::int64_t discount = fields.amount("discount");
  if (fields.amount("qty") != recipe.portions) refuseDamaged("qty");
  if (discount > recipe.discount + mostOfEvents(exchange.game, {{rules::EVENT_TRUCK_COOKING_SALE}}))
    refuseDamaged("discount");
  if (fields.amount("gold") != rules::costOfCooking(recipe.cost, recipe.portions, discount))
    refuseDamaged("gold");
  if (fields.amount("endTime") < truck.nextEnd(recipe.sec) - LATENESS) refuseDamaged("endTime");
  exchange.player.pay("gold", fields.amount("gold"));
  truck.add(fields.amount("endTime"), fields.amount("gold"), recipe.portions);
}

void throwAway(Exchange& exchange) {
  Truck truck(exchange);
  const pugi::xml_node cooking = truck.requested();
  refund(exchange, cooking);
  truck.remove(cooking);
}

void finishEarly(Exchange& exchange) {
  Truck truck(exchange);
  const pugi::xml_node cooking = truck.requested();
  if (valueOf(cooking, "status") != Truck::COOKING) refuseUnfinished();
  if (exchange.fields.amount("potion") > 0) {
    exchange.player.pay("potion", 1);
  } else {
    const TruckRecipe recipe = recipeOf(exchange, valueOf(cooking, "foodId"));
    const std::int64_t cost = rules::costOfCooking(recipe.cost, recipe.portions, recipe.discount);
    payShown(
        exchange, "cash",
        std::max<std::int64_t>(1, rules::priceToFinishSale(truck.workLeft(cooking) - LATENESS, recipe.sec,
                                                           recipe.portions * recipe.price - cost)));
  }
  countCooking(exchange, cooking);
  truck.finishEarly(cooking);
}

// The request names only the dish. It is the one on the truck.
void finishInTime(Exchange& exchange) {
  Truck truck(exchange);
  const pugi::xml_node cooking = truck.first();
  if (valueOf(cooking, "foodId") != exchange.fields.number("foodId") || !truck.isDue(cooking))
    refuseUnfinished();
  countCooking(exchange, cooking);
  truck.finish(cooking);
}

void boostTruck(Exchange& exchange) {
  startBoost(exchange, "upgradeInfo", {{"category", TRUCK}, {"itemId", 0}});
  Records cookings(exchange.player, "truckCookingInfo", "truckCookingInfo", "truckCooking");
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
  if (portions < 1 || portions > left) refuseDamaged("cash");
  exchange.player.pay("cash", portions);
  truck.sell(dish, valueOf(dish, "touch") + portions);
  exchange.player.earn("gold", portions * recipeOf(exchange, valueOf(dish, "foodId")).price);
}

// The dish leaves the truck, for experience and perhaps one thing that was drawn.
void sellOut(Exchange& exchange) {
  Truck truck(exchange);
  const pugi::xml_node dish = truck.first();
  const std::int64_t portions = valueOf(dish, "qty");
  if (valueOf(dish, "status") != Truck::DONE || valueOf(dish, "touch") < portions)
    throw Refusal{NOT_POSSIBLE, {"아직 다 팔리지 않았습니다.", "The truck hasn't sold everything yet."}};
  truck.remove(dish);
  exchange.player.earn("exp", portions);
  exchange.player.earn("done.truckCookingCnt", portions);
  const auto luck = static_cast<int>(Premises(exchange.player, 0).level(TRUCK, 0));
  const int things = drawAmount(exchange, rules::VIRORU,
                                portions < rules::PORTIONS_FOR_VIRORU ? 0 : rules::viroruOfTruck(luck)) +
                     drawNeededPart(exchange, TRUCK, rules::TRUCK_PART);
  if (things > 1) refuseDamaged("truckItem");
}

// --- Its parts

void buyTruckParts(Exchange& exchange) {
  buyParts(exchange, TRUCK, rules::TRUCK_PART);
}

void buyTruckPart(Exchange& exchange) {
  buyNeededPart(exchange, TRUCK, rules::TRUCK_PART);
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
  if (truck.count() == 0) return;
  const pugi::xml_node dish = truck.first();
  if (truck.isLongDue(dish)) {
    countCooking(exchange, dish);
    truck.finish(dish);
  }
  if (valueOf(dish, "status") == Truck::DONE)
    expectPayment(exchange, truck.sell(dish, sold) * recipeOf(exchange, valueOf(dish, "foodId")).price);
}

const Feature features::truck = {
    .rows = ROWS,
    .values = "truckCookingSlot truckItem*3",
    .states = {{4, "truckFoodInfo"}, {7, "truckCookingInfo"}},
};

}  // namespace server
