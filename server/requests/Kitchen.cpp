/*
 * Takes dishes from the order through cooking to the table or storage, on both floors, and sells
 * cooking slots and recipe levels. What the game claims about portions, discounts and prices is
 * worked out anew from the rules before the player pays. A dish joins the queue of an Oven in
 * startCooking, is finished in time or early, and leaves by carryAway, which yields its
 * experience. Each way of finishing passes through countCooking, since the number of cookings
 * makes a recipe's stars. Requests with an opcode for each floor are templates; the others ask
 * floorOf.
 */
#include <algorithm>
#include <iterator>

#include "Classes/rules/Cooking.h"
#include "Classes/rules/Pets.h"
#include "Classes/rules/Prices.h"
#include "Classes/rules/Recipes.h"
#include "Classes/rules/Tutorial.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Events.h"
#include "server/requests/Floor.h"
#include "server/requests/Pets.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/Recipes.h"
#include "server/requests/Season.h"
#include "server/requests/SeasonalRecipes.h"
#include "server/requests/Shown.h"
#include "server/requests/Stove.h"
#include "server/requests/Videos.h"

namespace server {
namespace {

// --- cooking slots

std::string slotsBought(const Exchange& exchange, int floor) {
  // Chefs count from 0 and the keys from 1: chef 0 has "cookingSlot1", chef 2 of the cafe
  // "cafe.cookingSlot3".
  return (floor == 0 ? "cookingSlot" : "cafe.cookingSlot") +
         std::to_string(exchange.fields.amount("chefId") + 1);
}

std::int64_t openSlots(const Exchange& exchange, int floor) {
  return rules::freeCookingSlots(floor) + exchange.player.number(slotsBought(exchange, floor));
}

template <int Floor>
void buySlot(Exchange& exchange) {
  // The key for the bought slots is made from chefId, so an oven with that id has to stand on this
  // floor first.
  if (!Premises(exchange.player, Floor).hasItem("ov", exchange.fields.amount("chefId")))
    refuseDamaged("chefId");
  // The number of open slots is also the index of the next one, as slots count from 0: with 2
  // open, slot 2 is for sale. Training and price both depend on this index.
  const std::int64_t next = openSlots(exchange, Floor);
  if (next >= rules::COOKING_SLOTS)
    throw Refusal{NOT_POSSIBLE, {"모든 슬롯이 열려 있습니다.", "All slots are open already."}};
  if (Premises(exchange.player, Floor).level(rules::UPGRADE_CHEFS[Floor], exchange.fields.amount("chefId")) <
      rules::trainingForCookingSlot(Floor, static_cast<int>(next)))
    throw Refusal{NOT_POSSIBLE, {"요리사 레벨이 부족합니다.", "This chef needs more training first."}};
  exchange.player.pay(rules::priceOfCookingSlot(Floor, next));
  exchange.player.earn(slotsBought(exchange, Floor), 1);
}

// --- cooking

// What the game has shown, which the player then pays.
void checkOffer(const Exchange& exchange, int floor, const Recipe& recipe) {
  constexpr std::int64_t ofMaster = 10;
  const Fields& fields = exchange.fields;
  // The cat helps on floor 0 alone; the cafe passes -1 as her level.
  const int pet = floor == 0 ? levelOfPet(exchange.game, exchange.player, rules::CAT) : -1;
  const std::int64_t portions =
      rules::portionsOf(static_cast<int>(recipe.portions), rules::portionsOfCat(pet));
  const std::int64_t discount = fields.amount("discount");
  // Mastery, season and the best event add up. A mastered recipe with 5 from the season and 20
  // from an event allows up to 35. The game may claim less, but then the gold has to fit the
  // discount that it claimed.
  const std::int64_t mostDiscount =
      (rules::isMastered(recipe.stars) ? ofMaster : 0) + seasonAdvantage(exchange, SEASON_COOKING) +
      (floor == 0
           ? mostOfEvents(exchange.game, {{rules::EVENT_COOKING_SALE},
                                          {rules::EVENT_COOK_BOOK_SALE, fields.amount("foodCategory")}})
           : mostOfEvents(exchange.game, {{rules::EVENT_CAFE_COOKING_SALE}}));
  if (fields.amount("qty") != portions) refuseDamaged("qty");
  if (discount > mostDiscount) refuseDamaged("discount");
  if (fields.amount("gold") != rules::costOfCooking(recipe.cost, portions, discount)) refuseDamaged("gold");
}

// Exactly what the recipe takes is gone from the pantry.
void useIngredients(Exchange& exchange, const Recipe& recipe) {
  for (const auto& [ingredient, count] : recipe.ingredients) exchange.things.take(ingredient, count);
  // Once the recipe's share is taken out, an ingredient that is still missing has left the pantry
  // for no reason.
  if (!exchange.things.gone(Thing::INGREDIENT).empty()) refuseDamaged("pantryInfo");
}

template <int Floor>
void startCooking(Exchange& exchange) {
  const Fields& fields = exchange.fields;
  Oven oven(exchange, Floor);
  // The queue fills without gaps: with 2 dishes in it the next one has to name slot 2. A request
  // that counts differently from the server is refused as if there were no room.
  if (oven.count() >= openSlots(exchange, Floor) || fields.amount("slotId") != oven.count()) {
    throw Refusal{NOT_POSSIBLE, {"비어있는 슬롯이 없습니다.", "There is no empty queue."}};
  }
  const std::int64_t category = fields.amount("foodCategory");
  const std::int64_t id = fields.amount("foodId");
  checkRecipe(exchange, Floor, fields.amount("chefId"), category, id);
  const Recipe recipe = recipeOf(exchange, Floor, category, id);
  checkOffer(exchange, Floor, recipe);
  // The end depends on the dishes already in the queue, so it is asked for before this one is
  // added.
  const std::int64_t end = oven.nextEnd(recipe.sec);
  if (Floor == 1) useIngredients(exchange, recipe);
  // The sum may be taken from the request because checkOffer has compared it with the cost. It is
  // also kept with the dish, together with the portions.
  exchange.player.pay("gold", fields.amount("gold"));
  oven.add(recipe.sec, end, fields.amount("gold"), fields.amount("qty"));
}

// The recipe gains experience, of which its stars are made.
void countCooking(Exchange& exchange, int floor, pugi::xml_node cooking) {
  // Has to run once for each dish, before the oven changes or removes its entry, from which
  // category and recipe are read.
  Player& player = exchange.player;
  Records recipes(player, floor == 0 ? "foodBaseInfo" : "cafe.foodBaseInfo", "foodInfo", "food");
  // In these records chefId holds the dish's foodCategory, not the chef at whose oven it was
  // cooked.
  pugi::xml_node recipe = recipes.findOrAdd(
      {{"chefId", valueOf(cooking, "foodCategory")}, {"foodId", valueOf(cooking, "foodId")}});
  const std::int64_t cookings = valueOf(recipe, "cookingCnt") + 1;
  setValue(recipe, "cookingCnt", cookings);
  recipes.keep(player);
  constexpr std::int64_t firstSeasonal = 11;
  // Seasonal categories start at 11, so category 13 is set 2, and ordinary ones come out negative
  // and are passed over.
  const std::int64_t set = valueOf(cooking, "foodCategory") - firstSeasonal;
  // Asks whether the recipe is mastered, not whether it has just become so. Later cookings of it
  // therefore call rewardMastery again.
  if (floor == 0 && set >= 0 && rules::isMastered(rules::starsOf(cookings)))
    rewardMastery(exchange, {static_cast<int>(set), static_cast<int>(valueOf(cooking, "foodId"))});
  player.earn(floor == 0 ? "done.cookingCnt" : "done.cookingCnt2", 1);
}

constexpr const char* TAUGHT = "taughtDish";  // the tutorial's last step that has made a dish ready

// Nobody waits for the dishes of the tutorial, which are the first chef's first recipe: one for each step.
bool isReadyAtOnce(const Exchange& exchange, int floor, pugi::xml_node cooking) {
  // At step 5 with taughtDish at 4 the dish is ready at once. finishInTime then raises taughtDish
  // to 5, so a second dish in the same step has to wait like any other.
  const std::int64_t step = exchange.player.number("tutorial");
  return floor == 0 && rules::isDishReadyAtOnce(step) && exchange.player.number(TAUGHT) < step &&
         valueOf(cooking, "status") == Oven::COOKING && valueOf(cooking, "chefId") == 0 &&
         valueOf(cooking, "foodCategory") == 0 && valueOf(cooking, "foodId") == 0;
}

void finishInTime(Exchange& exchange) {
  const int floor = floorOf(exchange);
  Oven oven(exchange, floor);
  const pugi::xml_node cooking = oven.requested();
  // Decided once and kept, because setting TAUGHT further down would turn the answer around.
  const bool isTaught = isReadyAtOnce(exchange, floor, cooking);
  if (!oven.isDue(cooking) && !isTaught) refuseUnfinished();
  countCooking(exchange, floor, cooking);
  // A dish of the tutorial may have time left, so it goes through finishEarly instead, but costs
  // nothing.
  if (!isTaught) return oven.finish(cooking);
  exchange.player.set(TAUGHT, exchange.player.number("tutorial"));
  oven.finishEarly(cooking);
}

template <int Floor>
void finishEarly(Exchange& exchange) {
  const Fields& fields = exchange.fields;
  Oven oven(exchange, Floor);
  const pugi::xml_node cooking = oven.requested();
  if (valueOf(cooking, "status") != Oven::COOKING) refuseUnfinished();
  // One way of paying is used, in this order: a video, a potion, viroru. A request that names both
  // a video and a potion keeps the potion.
  if (const std::int64_t reward = fields.amount("videoAdRewardId"); reward > 0) {
    payWithVideo(exchange, reward);
  } else if (fields.amount("potion") > 0) {
    exchange.player.pay("potion", 1);
  } else {
    // The allowance is taken off in the player's favour, as time has passed since the game showed
    // its price. It can push the rest below 0, and the lower bound of 1 keeps the dish from being
    // free.
    const std::int64_t left = oven.workLeft(cooking) - LATENESS;
    payShown(exchange, "cash",
             std::max<std::int64_t>(1, rules::priceToFinishDish(Floor, left, valueOf(cooking, "qty"))));
  }
  countCooking(exchange, Floor, cooking);
  oven.finishEarly(cooking);
}

void throwAway(Exchange& exchange) {
  Oven oven(exchange, floorOf(exchange));
  const pugi::xml_node cooking = oven.requested();
  // The refund is worked out from the dish's entry, so it has to come before the removal. A dish
  // thrown away isn't counted as cooked.
  refund(exchange, cooking);
  oven.remove(cooking);
}

// --- dishes on their way. They stand in the texts of food tables and storages, which come along.

std::int64_t carryAway(Exchange& exchange, int floor, Oven& oven, pugi::xml_node cooking) {
  // A dish can be carried away before any request has declared it ready. It is then counted and
  // finished here, so that the recipe doesn't lose the cooking.
  if (oven.isLongDue(cooking)) {
    countCooking(exchange, floor, cooking);
    oven.finish(cooking);
  }
  return oven.serve(cooking);
}

void earnExp(Exchange& exchange, int floor, std::int64_t exp) {
  const std::int64_t bonus = shownPercent(
      exchange, "bonusExp", floor == 0 ? rules::EVENT_COOKING_EXP : rules::EVENT_CAFE_COOKING_EXP);
  // The division drops fractions: 35 experience with a bonus of 50 percent gives 35 + 17 = 52.
  exchange.player.earn("exp", exp + exp * bonus / 100);
}

template <int Floor>
void serve(Exchange& exchange) {
  Oven oven(exchange, Floor);
  if (Floor == 1) drawPart(exchange, rules::PANTRY_PART, true);
  earnExp(exchange, Floor, carryAway(exchange, Floor, oven, oven.requested()));
}

// Each dish of the cafe may bring one part.
void earnPantryParts(Exchange& exchange, std::int64_t dishes) {
  for (int kind = 0; kind < 3; ++kind) {
    const std::int64_t parts = exchange.fields.amount("pantryItem" + std::to_string(kind + 1));
    // Runs down what is left of the dishes over the three kinds. With 5 dishes, parts of 2, 2 and
    // 1 pass, while 2, 2 and 2 are refused at the third kind.
    if ((dishes -= parts) < 0) refuseDamaged("pantryItem");
    exchange.player.earn({rules::PANTRY_PART + kind, static_cast<int>(parts)});
  }
}

// The first dishes of many ovens.
void serveAll(Exchange& exchange) {
  const int floor = floorOf(exchange);
  std::int64_t exp = 0;
  std::int64_t all = 0;
  const std::vector<Fields> moves = exchange.fields.elements("chefInfo");
  // One entry for each oven is enough, so more entries than ovens are refused.
  if (std::ssize(moves) > Premises(exchange.player, floor).count("ov")) refuseDamaged("chefInfo");
  for (const Fields& move : moves) {
    // The oven is chosen by the entry's own chefId. first() is asked anew for each dish, after the
    // one before has been served.
    Oven oven(exchange, floor, move.attribute("chefId"));
    for (std::int64_t dishes = move.attribute("slotCnt"); dishes > 0; --dishes, ++all)
      exp += carryAway(exchange, floor, oven, oven.first());
  }
  if (floor == 1) earnPantryParts(exchange, all);
  // The bonus is applied to the sum, so it is rounded once: two dishes of 5 with 10 percent bring
  // 1 extra, while one by one they would bring none.
  earnExp(exchange, floor, exp);
}

// --- recipes

void raiseRecipe(Exchange& exchange) {
  const Fields& fields = exchange.fields;
  const std::int64_t level = fields.amount("foodLevel");
  const int floor = floorOf(exchange);
  const Recipe present = recipeOf(exchange, floor, fields.amount("chefId"), fields.amount("foodId"));
  if (level > rules::RECIPE_LEVELS || !isNextLevel(exchange, floor, present, level))
    refuseDamaged("foodLevel");
  Records recipes(exchange.player, floor == 0 ? "foodBaseInfo" : "cafe.foodBaseInfo", "foodInfo", "food");
  pugi::xml_node recipe =
      recipes.findOrAdd({{"chefId", fields.amount("chefId")}, {"foodId", fields.amount("foodId")}});
  const bool isMastered = rules::isMastered(rules::starsOf(valueOf(recipe, "cookingCnt")));
  // The request tells by its amounts how the player wants to pay. The first price counts whose
  // good is allowed for this recipe, mastered or not, and whose amount is matched exactly.
  const auto* price = std::ranges::find_if(rules::RECIPE_LEVEL_PRICES, [&](const rules::Amount& one) {
    return rules::paysRecipeLevel(one.good, isMastered) &&
           fields.number(rules::balanceOf(one.good)) == one.count;
  });
  if (price == std::end(rules::RECIPE_LEVEL_PRICES)) refuseDamaged("gold");
  exchange.player.pay(*price);
  // Coupons come on top of the chosen price, as many as the new level: level 3 takes 3.
  exchange.player.pay({rules::MASTERY_COUPON, static_cast<int>(level)});
  setValue(recipe, "foodLevel", level);
  recipes.keep(exchange.player);
}

// Putting a dish on a table and storing it share serve. They differ in the texts that the row
// keeps, into which the game has already written the dish.
constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {6042, Proof::Signed, "cook", "", "", "tutorial", startCooking<0>},
    {1097, Proof::Signed, "cook in the cafe", "", "", "cafe.tutorial=tutorial cafe.pantryInfo=pantryInfo",
     startCooking<1>},
    {6044, Proof::Signed, "a dish is ready", "", "", "", finishInTime},
    {6043, Proof::Signed, "finish a dish early", "", "", "", finishEarly<0>},
    {1200, Proof::Signed, "finish a dish of the cafe early", "", "", "", finishEarly<1>},
    {6017, Proof::Signed, "throw a dish away", "", "", "", throwAway},
    {6016, Proof::Reported, "put a dish on a food table", "", "", "tutorial", serve<0>},
    {1098, Proof::Reported, "put a dish on a food table of the cafe", "", "", "", serve<1>},
    {6023, Proof::Signed, "store a dish", "", "", "foodStorageInfo tutorial", serve<0>},
    {16019, Proof::Signed, "store a dish of the cafe", "", "", "cafe.foodStorageInfo=foodStorageInfo",
     serve<1>},
    {6024, Proof::Signed, "store all dishes", "", "", "@foodStorageInfo", serveAll},
    {6020, Proof::Signed, "buy a cooking slot", "", "", "", buySlot<0>},
    {1096, Proof::Signed, "buy a cooking slot in the cafe", "", "", "", buySlot<1>},
    {6048, Proof::Signed, "change a recipe's level", "", "", "", raiseRecipe},
};

}  // namespace

const Feature features::kitchen = {
    .rows = ROWS,
    .values = "cookingSlot*9",
    .states = {{2, "foodBaseInfo"}, {5, "cookingInfo"}},
};

}  // namespace server
