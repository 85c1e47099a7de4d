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

std::string slot(const Exchange& exchange, int floor) {
  const std::int64_t number = exchange.fields.amount("togoId");
  if (number >= rules::TAKEOUT_SLOTS[floor]) refuseDamaged("togoId");
  return std::to_string(number + 1);
}

// When the last one of a slot left; 0 before there was one.
std::string clockOf(int floor, const std::string& slot) {
  return (floor == 1 ? "cafe.togoGuestTime" : "togoServedAt") + slot;
}

void guestLeft(Exchange& exchange) {
  exchange.player.set(clockOf(0, slot(exchange, 0)), exchange.game.now());
}

// A guest of that slot is there as soon as the wait is over.
void checkGuest(const Exchange& exchange, std::int64_t lastLeft) {
  const std::int64_t waited = exchange.game.now() - lastLeft + LATENESS;
  if (lastLeft != 0 && waited < exchange.player.number("togoGuestWait")) {
    throw Refusal{NOT_POSSIBLE, {"아직 손님이 없습니다.", "There is no guest yet."}};
  }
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
  checkGuest(exchange, player.number(clockOf(0, slot(exchange, 0))));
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
  guestLeft(exchange);
}

// The second floor's slots also remember what the next guest wants.
void cafeGuestLeft(Exchange& exchange, const char* food, const char* count) {
  const std::string number = slot(exchange, 1);
  exchange.player.set(clockOf(1, number), exchange.game.now());
  exchange.player.set("cafe.togoGuestFood" + number, exchange.fields.amount(food));
  exchange.player.set("cafe.togoGuestCnt" + number, exchange.fields.amount(count));
}

void serveCafeGuest(Exchange& exchange) {
  checkGuest(exchange, exchange.player.number(clockOf(1, slot(exchange, 1))));
  exchange.player.earn("gold", sellTo(exchange, 1));
  const double portions = static_cast<double>(exchange.fields.amount("foodCnt"));
  exchange.player.earn("exp", static_cast<std::int64_t>(std::sqrt(portions) + 4));
  drawPart(exchange, rules::STORE_PART, true);
  cafeGuestLeft(exchange, "nextFoodId", "nextFoodCnt");
}

void cafeGuestDeclined(Exchange& exchange) {
  cafeGuestLeft(exchange, "foodId", "foodCnt");
}

// The shorter the wait that is left, the cheaper.
void callGuest(Exchange& exchange) {
  const int floor = floorOf(exchange);
  const std::string last = clockOf(floor, slot(exchange, floor));
  const std::int64_t due = exchange.player.number(last) + exchange.player.number("togoGuestWait");
  payShown(exchange, "diamond", rules::priceOfWaiting(due - exchange.game.now() - LATENESS));
  exchange.player.set(last, 0);
}

// No time at all means that a guest is due.
void tellTimes(Player& shown, const Game& game) {
  const std::int64_t now = game.now();
  for (int slot = 1; slot <= rules::TAKEOUT_SLOTS[0]; ++slot) {
    const std::int64_t served = shown.number(clockOf(0, std::to_string(slot)));
    shown.set("togoGuestTime" + std::to_string(slot),
              served == 0 ? 0 : std::max<std::int64_t>(now - served, 1));
  }
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {916, Proof::Reported, "takeout guest served", "done.togoCnt=1", "", "", serveGuest},
    {909, Proof::Signed, "takeout guest declined", "", "", "", guestLeft},
    {913, Proof::Signed, "takeout guest called", "", "", "", callGuest},
    {1916, Proof::Reported, "second floor's takeout guest served", "done.togoCnt2=1", "", "", serveCafeGuest},
    {1909, Proof::Signed, "second floor's takeout guest declined", "", "", "", cafeGuestDeclined},
};

}  // namespace

void expectTakeout(Exchange& exchange, int floor, std::int64_t chef) {
  exchange.player.set(clockOf(floor, std::to_string(chef + 1)), exchange.game.now());
}

const Feature features::takeout = {
    .rows = ROWS,
    .values = "togoGuestTime*9 togoGuestWait",
    .atLogin = tellTimes,
};

}  // namespace server
