#include "server/requests/Takeout.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "Classes/rules/Takeout.h"
#include "Classes/rules/Waiting.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Floor.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/Recipes.h"
#include "server/requests/Shown.h"

namespace server {
namespace {

// When the last guest of that oven left; 0 when the next one is due.
std::string clockOf(int floor, std::int64_t oven) {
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
  return lastLeft == 0 ? 0 : lastLeft + exchange.player.number("togoGuestWait") - exchange.game.now();
}

void guestLeaves(Exchange& exchange, int floor) {
  const std::string clock = clockOf(exchange, floor);
  if (waitOf(exchange, clock) > LATENESS) {
    throw Refusal{NOT_POSSIBLE, {"아직 손님이 없습니다.", "There is no guest yet."}};
  }
  exchange.player.set(clock, exchange.game.now());
}

void guestDeclined(Exchange& exchange) {
  guestLeaves(exchange, 0);
}

// What they want is drawn from what their oven's chef can cook, perhaps when the recipe had another level.
std::int64_t sellTo(Exchange& exchange, int floor) {
  const Fields& order = exchange.fields;
  const std::int64_t chef = order.amount("togoId");
  const std::int64_t dish = order.amount("foodId");
  const std::int64_t portions = order.amount("foodCnt");
  checkRecipe(exchange, floor, chef, order.amount("chefId"), dish);
  const int most =
      rules::takeoutOrder(floor, mostPortionsOf(exchange, floor, chef, dish), rules::BEST_APPETITE);
  if (portions < rules::LEAST_TAKEOUT_ORDER[floor] || portions > most) refuseDamaged("foodCnt");
  return sellOrder(exchange, {Thing::DISH, {floor, chef, dish}}, portions);
}

// Besides the price they leave experience, more with a higher level, and perhaps viroru or a part.
void serveGuest(Exchange& exchange) {
  Player& player = exchange.player;
  guestLeaves(exchange, 0);
  player.earn("gold", sellTo(exchange, 0));
  constexpr int least = rules::LEAST_TAKEOUT_EXP;
  const int rank = rules::rankForTakeout(player.number("level"));
  const std::int64_t exp = exchange.fields.amount("exp");
  if (exp < least || exp > least * rank || exp % least != 0) refuseDamaged("exp");
  player.earn("exp", exp);
  const bool hasTruck = Premises(player, 0).level(7, 0) > 0;
  if (drawAmount(exchange, rules::VIRORU, (rank + 1) / 2) + drawPart(exchange, rules::TRUCK_PART, hasTruck) >
      1)
    refuseDamaged("truckItem");
}

// The second floor's slots also remember what the next guest wants.
void cafeGuestLeaves(Exchange& exchange, const char* food, const char* count) {
  guestLeaves(exchange, 1);
  const std::string number = std::to_string(exchange.fields.amount("togoId") + 1);
  exchange.player.set("cafe.togoGuestFood" + number, exchange.fields.amount(food));
  exchange.player.set("cafe.togoGuestCnt" + number, exchange.fields.amount(count));
}

void serveCafeGuest(Exchange& exchange) {
  exchange.player.earn("gold", sellTo(exchange, 1));
  const double portions = static_cast<double>(exchange.fields.amount("foodCnt"));
  exchange.player.earn("exp", static_cast<std::int64_t>(std::sqrt(portions) + 4));
  drawPart(exchange, rules::STORE_PART, true);
  cafeGuestLeaves(exchange, "nextFoodId", "nextFoodCnt");
}

void cafeGuestDeclined(Exchange& exchange) {
  cafeGuestLeaves(exchange, "foodId", "foodCnt");
}

// The shorter the wait that is left, the cheaper.
void callGuest(Exchange& exchange) {
  const std::string clock = clockOf(exchange, floorOf(exchange));
  const std::int64_t wait = waitOf(exchange, clock);
  if (exchange.player.number(clock) == 0 || wait < -LATENESS) {
    throw Refusal{REPEATED, {"손님이 이미 왔습니다.", "The guest is there already."}};
  }
  payShown(exchange, "diamond", rules::priceOfWaiting(wait - LATENESS));
  exchange.player.set(clock, 0);
}

// No time at all means that a guest is due.
void tellTimes(Player& shown, const Game& game) {
  const std::int64_t now = game.now();
  for (int oven = 0; oven < rules::TAKEOUT_SLOTS[0]; ++oven) {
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

void expectTakeout(Exchange& exchange, int floor, std::int64_t chef) {
  exchange.player.set(clockOf(floor, chef), exchange.game.now());
}

const Feature features::takeout = {
    .rows = ROWS,
    .values = "togoGuestTime*9 togoGuestWait",
    .atLogin = tellTimes,
};

}  // namespace server
