/*
 * Serves, declines and calls takeout guests at the ovens of both floors. An oven has a clock for
 * when its last guest left; guestLeaves refuses while the next one isn't there yet and starts the
 * clock again. On floor 0 the order comes with the request that serves it. On floor 1 it is
 * checked and stored when the guest before leaves, and sold from there at the next serving.
 * callGuest ends a wait for diamonds by setting the clock to LONG_AGO.
 */
#include "server/requests/Takeout.h"

#include <algorithm>
#include <string>

#include "Classes/rules/Contests.h"
#include "Classes/rules/Takeout.h"
#include "Classes/rules/Upgrades.h"
#include "Classes/rules/Waiting.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Events.h"
#include "server/requests/Floor.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/Recipes.h"
#include "server/requests/Shown.h"

namespace server {
namespace {

// A guest is due who was called.
constexpr std::int64_t LONG_AGO = 1;

// When the last guest of that oven left.
std::string clockOf(int floor, std::int64_t oven) {
  // Names count from 1: oven 0 has "togoServedAt1" on floor 0 and "cafe.togoGuestTime1" on floor
  // 1.
  return (floor == 1 ? "cafe.togoGuestTime" : "togoServedAt") + std::to_string(oven + 1);
}

std::string clockOf(const Exchange& exchange, int floor) {
  const std::int64_t oven = exchange.fields.amount("togoId");
  if (!Premises(exchange.player, floor).hasItem("ov", oven)) refuseDamaged("togoId");
  return clockOf(floor, oven);
}

// So long until the next one is there.
std::int64_t waitOf(const Exchange& exchange, const std::string& clock) {
  const std::int64_t lastLeft = exchange.player.number(clock);
  // With a guest who left at 1000 and a wait of 300, this gives 200 at 1100 and -100 at 1400. A
  // clock of 0 or LONG_AGO gives 0: the guest is there.
  return lastLeft <= LONG_AGO ? 0 : lastLeft + exchange.player.number("togoGuestWait") - exchange.game.now();
}

void guestLeaves(Exchange& exchange, int floor) {
  const std::string clock = clockOf(exchange, floor);
  const std::int64_t wait = waitOf(exchange, clock);
  if (wait > LATENESS) {
    throw Refusal{NOT_POSSIBLE, {"아직 손님이 없습니다.", "There is no guest yet."}};
  }
  // What was left of the wait, up to LATENESS, goes into the new start too.
  exchange.player.set(clock, beginWaiting(exchange.game.now(), wait));
}

void guestDeclined(Exchange& exchange) {
  guestLeaves(exchange, 0);
}

struct Order {
  std::int64_t chef = 0;
  std::int64_t dish = 0;
  std::int64_t portions = 0;
};

// It is drawn from what the oven's chef can cook, perhaps when the recipe had another level.
void checkOrder(const Exchange& exchange, int floor, const Order& order) {
  checkRecipe(exchange, floor, order.chef, order.chef, order.dish);
  const int most = rules::takeoutOrder(floor, mostPortionsOf(exchange, floor, order.chef, order.dish),
                                       rules::BEST_APPETITE);
  if (order.portions < rules::LEAST_TAKEOUT_ORDER[floor] || order.portions > most) refuseDamaged("foodCnt");
}

void sellTo(Exchange& exchange, int floor, const Order& order) {
  const std::int64_t price =
      sellOrder(exchange, {Thing::DISH, {floor, order.chef, order.dish}}, order.portions);
  const rules::EventKind event = floor == 0 ? rules::EVENT_TAKEOUT : rules::EVENT_CAFE_TAKEOUT;
  exchange.player.earn("gold", price + shownTip(exchange, "gold2", price, event));
}

// Besides the price they leave experience, more with a higher level, and perhaps viroru or a part.
void serveGuest(Exchange& exchange) {
  Player& player = exchange.player;
  guestLeaves(exchange, 0);
  const Fields& fields = exchange.fields;
  const Order order{fields.amount("togoId"), fields.amount("foodId"), fields.amount("foodCnt")};
  // On this floor the oven and its chef must have the same number.
  if (fields.amount("chefId") != order.chef) refuseDamaged("chefId");
  checkOrder(exchange, 0, order);
  sellTo(exchange, 0, order);
  constexpr int least = rules::LEAST_TAKEOUT_EXP;
  const int rank = rules::rankForTakeout(player.number("level"));
  const std::int64_t exp = fields.amount("exp");
  // At rank 3, once, twice or three times the least amount passes.
  if (exp < least || exp > least * rank || exp % least != 0) refuseDamaged("exp");
  player.earn("exp", exp);
  // The amount for viroru rises with every second rank: it is 2 at ranks 3 and 4. More than one
  // find from a guest is refused.
  if (drawAmount(exchange, rules::VIRORU, (rank + 1) / 2) +
          drawNeededPart(exchange, rules::UPGRADE_FOOD_TRUCK, rules::TRUCK_PART) >
      1)
    refuseDamaged("truckItem");
}

// What the second floor's next guest of that chef wants is kept here, so that they can want it only once.
void cafeGuestLeaves(Exchange& exchange, const char* dish, const char* portions) {
  // The clock is checked first, so an order can't be replaced while the guest isn't due. The field
  // names come from the callers, since the two requests name the next order differently.
  guestLeaves(exchange, 1);
  const Fields& fields = exchange.fields;
  const Order next{fields.amount("togoId"), fields.amount(dish), fields.amount(portions)};
  checkOrder(exchange, 1, next);
  const std::string number = std::to_string(next.chef + 1);
  exchange.player.set("cafe.togoGuestFood" + number, next.dish);
  exchange.player.set("cafe.togoGuestCnt" + number, next.portions);
}

void serveCafeGuest(Exchange& exchange) {
  Player& player = exchange.player;
  const std::int64_t chef = exchange.fields.amount("togoId");
  const std::string number = std::to_string(chef + 1);
  // The stored order must be read before cafeGuestLeaves overwrites it with the next one.
  const Order order{chef, player.number("cafe.togoGuestFood" + number),
                    player.number("cafe.togoGuestCnt" + number)};
  if (order.portions == 0) refuseDamaged("foodCnt");
  cafeGuestLeaves(exchange, "nextFoodId", "nextFoodCnt");
  sellTo(exchange, 1, order);
  player.earn("exp", rules::expForCafeTakeout(order.portions));
  player.earn("done.togoPoints2", rules::pointsForCafeTakeout(order.portions));
  drawPart(exchange, rules::STORE_PART, true);
}

void cafeGuestDeclined(Exchange& exchange) {
  // Here "foodId" and "foodCnt" are the order of the next guest, not the one that was declined.
  cafeGuestLeaves(exchange, "foodId", "foodCnt");
}

// The shorter the wait that is left, the cheaper.
void callGuest(Exchange& exchange) {
  const std::string clock = clockOf(exchange, floorOf(exchange));
  const std::int64_t wait = waitOf(exchange, clock);
  // The clock needs its own test: waitOf gives 0 for a guest who was called, which the test of the
  // wait alone would let through to be paid again.
  if (exchange.player.number(clock) <= LONG_AGO || wait < -LATENESS) {
    throw Refusal{REPEATED, {"손님이 이미 왔습니다.", "The guest is there already."}};
  }
  payShown(exchange, "diamond", rules::priceOfWaiting(wait - LATENESS));
  // After the payment, so that a refused one leaves the guest waiting.
  exchange.player.set(clock, LONG_AGO);
}

// No time at all means that a guest is due.
void tellTimes(Player& shown, const Game& game) {
  const std::int64_t now = game.now();
  for (int oven = 0; oven < rules::TAKEOUT_SLOTS[0]; ++oven) {
    // The game is told the seconds since the last guest left. One who left this very second gives
    // 1, since 0 is kept for a guest who is due.
    const std::int64_t served = shown.number(clockOf(0, oven));
    shown.set("togoGuestTime" + std::to_string(oven + 1),
              served == 0 ? 0 : std::max<std::int64_t>(now - served, 1));
  }
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {916, Proof::Reported, "takeout guest served", "done.togoCnt=1", "", "", serveGuest},
    {909, Proof::Signed, "takeout guest declined", "", "", "", guestDeclined},
    {913, Proof::Signed, "takeout guest called", "", "", "", callGuest},
    {1916, Proof::Reported, "second floor's takeout guest served", "done.togoCnt2=1", "", "", serveCafeGuest},
    {1909, Proof::Signed, "second floor's takeout guest declined", "", "", "", cafeGuestDeclined},
};

}  // namespace

// With the clock at 0 the first guest would be there at once.
void expectTakeout(Exchange& exchange, int floor, std::int64_t chef) {
  exchange.player.set(clockOf(floor, chef), exchange.game.now());
}

const Feature features::takeout = {
    .rows = ROWS,
    .values = "togoGuestTime*9 togoGuestWait",
    .atLogin = tellTimes,
};

}  // namespace server
