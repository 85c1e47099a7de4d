/*
 * Takes the delivery bike through one order at a time. setOrder checks and stores the dishes that
 * the game has drawn, start sells them and sends the rider off, and collect settles the trip;
 * getBack may end the wait before that. The record tells where things stand: `bikeFoodCnt1` above
 * 0 is an open order, and `bikeGold` above 0 bars both a new order and another start.
 */
#include <algorithm>
#include <set>

#include "Classes/rules/Delivery.h"
#include "Classes/rules/Prices.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Player.h"
#include "server/Refusal.h"
#include "server/requests/Boat.h"
#include "server/requests/Events.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/Recipes.h"
#include "server/requests/Shown.h"
#include "server/requests/Trips.h"

namespace server {
namespace {

void upgrade(Exchange& exchange) {
  raiseVehicle(exchange, rules::UPGRADE_BIKE, "bike", rules::TIER_FOR_BIKE);
}

// Dishes count from 0 in the code and from 1 in names: dish 0 has its portions in `bikeFoodCnt1`.
std::string numbered(const char* name, int dish) {
  return name + std::to_string(dish + 1);
}

// The game draws the next order when the last one is over, and may send it again. Each dish is another
// chef's, and of each they want as much as can be drawn for it at any level of its recipe.
void setOrder(Exchange& exchange) {
  Player& player = exchange.player;
  const Fields& order = exchange.fields;
  const std::int64_t level = levelOfVehicle(player, rules::UPGRADE_BIKE);
  if (player.number("bikeGold") > 0) refuseTrip();
  // The first dish tells for the whole order, since an empty one can't come before a filled one.
  const bool isOpen = player.number("bikeFoodCnt1") > 0;
  if (order.amount("bikeWhere") >= rules::BIKE_CUSTOMERS) refuseDamaged("bikeWhere");
  player.set("bikeWhere", order.amount("bikeWhere"));
  const Premises premises(player, 0);
  std::set<std::int64_t> chefs;
  // Set at the first dish without portions; the rest must be empty, too. Portions of 30, 20, 0 can
  // pass, but 30, 0, 20 is refused.
  bool isLast = false;
  for (int dish = 0; dish < rules::BIKE_DISHES; ++dish) {
    const std::int64_t chef = order.amount(numbered("bikeChefId", dish));
    const std::int64_t food = order.amount(numbered("bikeFoodId", dish));
    const std::int64_t portions = order.amount(numbered("bikeFoodCnt", dish));
    if (isOpen) {
      // An order that is sent again must be the same in each dish. It isn't checked against the
      // recipes again, whose levels may have changed since.
      if (chef != player.number(numbered("bikeChefId", dish)) ||
          food != player.number(numbered("bikeFoodId", dish)) ||
          portions != player.number(numbered("bikeFoodCnt", dish)))
        refuseTrip();
      continue;
    }
    isLast = isLast || portions == 0;
    if (!isLast) {
      if (!chefs.insert(chef).second) refuseDamaged(numbered("bikeChefId", dish));
      checkRecipe(exchange, 0, chef, chef, food);
      // Places count from 0: a chef who may get orders for 3 recipes has the places 0, 1 and 2.
      if (recipeOf(exchange, 0, chef, food).place >=
          rules::bikeRecipes(static_cast<int>(premises.level(rules::UPGRADE_CHEF, chef))))
        refuseDamaged(numbered("bikeFoodId", dish));
      // Both ends are allowed. They come from the same rule, once for 0 portions and once for the
      // most that the recipe can give, at the bike's level.
      if (portions < rules::bikeOrder(0, level) ||
          portions > rules::bikeOrder(mostPortionsOf(exchange, 0, chef, food), level))
        refuseDamaged(numbered("bikeFoodCnt", dish));
    } else if (portions != 0) {
      refuseDamaged(numbered("bikeFoodCnt", dish));
    }
    player.set(numbered("bikeChefId", dish), chef);
    player.set(numbered("bikeFoodId", dish), food);
    player.set(numbered("bikeFoodCnt", dish), portions);
  }
}

void clearOrder(Player& player) {
  // Not 0, which is a customer. The portions do go to 0, and with that setOrder takes a new order.
  player.set("bikeWhere", -1);
  for (int dish = 0; dish < rules::BIKE_DISHES; ++dish) {
    for (const char* name : {"bikeChefId", "bikeFoodId", "bikeFoodCnt"}) player.set(numbered(name, dish), 0);
  }
}

// On its way the rider finds one thing, and experience.
void findOnTheWay(Exchange& exchange) {
  Player& player = exchange.player;
  const Fields& fields = exchange.fields;
  const int luck = findExp(exchange);
  const std::int64_t gold = fields.amount("gold2");
  // The limit grows with the luck that findExp returns, so with a luck of 0 any gold is refused.
  if (gold > luck * rules::LEAST_BIKE_GOLD) refuseDamaged("gold2");
  player.earn("gold", gold);
  // Counts what was found, gold included. Gold together with a diamond makes 2 and is refused;
  // nothing at all is fine. A store part needs columns on floor 1, and a boat part must be one
  // that the player lacks.
  const int things = drawAmount(exchange, rules::VIRORU, rules::viroruOfLuck(luck)) +
                     drawAmount(exchange, rules::DIAMOND, 1) +
                     drawPart(exchange, rules::BOAT_PART, needsBoatPart(player, fields.amount("boatItem"))) +
                     drawPart(exchange, rules::STORE_PART, Premises(player, 1).columns() > 0) +
                     (gold > 0 ? 1 : 0);
  if (things > 1) refuseDamaged("gold2");
}

void start(Exchange& exchange) {
  Player& player = exchange.player;
  const std::int64_t level = levelOfVehicle(player, rules::UPGRADE_BIKE);
  // Without an open order there is nothing to sell, and a second start would sell it twice.
  if (player.number("bikeFoodCnt1") == 0 || player.number("bikeGold") > 0) refuseTrip();
  std::int64_t gold = 0;
  for (int dish = 0; dish < rules::BIKE_DISHES; ++dish) {
    const std::int64_t portions = player.number(numbered("bikeFoodCnt", dish));
    if (portions == 0) continue;
    const std::int64_t chef = player.number(numbered("bikeChefId", dish));
    gold +=
        sellOrder(exchange, {Thing::DISH, {0, chef, player.number(numbered("bikeFoodId", dish))}}, portions);
  }
  findOnTheWay(exchange);
  // Only after the loop, which reads the dishes from the record.
  clearOrder(player);
  // The gold of the dishes goes along with the trip instead of to the player here.
  beginTrip(exchange, "bike", rules::bikeSeconds(player.number("bikeWait"), level), gold,
            shownPercent(exchange, "bikeBonus", rules::EVENT_BIKE));
}

void getBack(Exchange& exchange) {
  finishTrip(exchange, "bike");
}

void collect(Exchange& exchange) {
  collectTrip(exchange, "bike");
  clearOrder(exchange.player);
}

// Achievement 7 reads `done.bikeOrderCnt`, so a delivery counts for it with the payment and not
// when the bike leaves.
constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {14009, Proof::Counted, "upgrade the bike", "", "", "", upgrade},
    {1064, Proof::Signed, "the bike's next order", "", "", "", setOrder},
    {1086, Proof::Reported, "the bike leaves", "done.bikeCnt=1", "", "", start},
    {1040, Proof::Signed, "have the bike back now", "", "", "", getBack},
    {1056, Proof::Signed, "the bike's payment", "done.bikeOrderCnt=1", "", "", collect},
};

}  // namespace

const Feature features::bike = {
    .rows = ROWS,
    .values = "bikeTime bikeGold bikeBonus bikeWait bikeWhere bikeChefId*3 bikeFoodId*3 bikeFoodCnt*3",
};

}  // namespace server
