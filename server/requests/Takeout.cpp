#include <algorithm>
#include <cmath>
#include <string>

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

std::string slot(const Exchange& exchange, std::int64_t slots) {
  const std::int64_t number = exchange.fields.amount("togoId");
  if (number >= slots) refuseDamaged("togoId");
  return std::to_string(number + 1);
}

void guestLeft(Exchange& exchange) {
  exchange.player.set("togoServedAt" + slot(exchange, 9), exchange.game.now());
}

// A guest of that slot is there as soon as the wait is over.
void checkGuest(const Exchange& exchange, std::int64_t lastLeft) {
  const std::int64_t waited = exchange.game.now() - lastLeft + LATENESS;
  if (lastLeft != 0 && waited < exchange.player.number("togoGuestWait")) {
    throw Refusal{NOT_POSSIBLE, {"아직 손님이 없습니다.", "There is no guest yet."}};
  }
}

std::int64_t sellTo(Exchange& exchange, int floor) {
  const Fields& order = exchange.fields;
  if (!Premises(exchange.player, floor).hasItem("ov", order.amount("togoId"))) refuseDamaged("togoId");
  return sellOrder(exchange, {Thing::DISH, {floor, order.amount("chefId"), order.amount("foodId")}},
                   order.amount("foodCnt"));
}

// Besides the price they leave experience, more with a higher level, and perhaps viroru or a part.
void serveGuest(Exchange& exchange) {
  Player& player = exchange.player;
  checkGuest(exchange, player.number("togoServedAt" + slot(exchange, 9)));
  player.earn("gold", sellTo(exchange, 0));
  const std::int64_t rank = std::min<std::int64_t>(player.number("level") / 10, 9) + 1;
  const std::int64_t exp = exchange.fields.amount("exp");
  if (exp < 5 || exp > 5 * rank || exp % 5 != 0) refuseDamaged("exp");
  player.earn("exp", exp);
  const bool hasTruck = Premises(player, 0).level(7, 0) > 0;
  if (drawAmount(exchange, rules::VIRORU, (rank + 1) / 2) + drawPart(exchange, rules::TRUCK_PART, hasTruck) >
      1)
    refuseDamaged("truckItem");
  guestLeft(exchange);
}

// The second floor's slots also remember what the next guest wants.
void cafeGuestLeft(Exchange& exchange, const char* food, const char* count) {
  const std::string number = slot(exchange, 6);
  exchange.player.set("cafe.togoGuestTime" + number, exchange.game.now());
  exchange.player.set("cafe.togoGuestFood" + number, exchange.fields.amount(food));
  exchange.player.set("cafe.togoGuestCnt" + number, exchange.fields.amount(count));
}

void serveCafeGuest(Exchange& exchange) {
  checkGuest(exchange, exchange.player.number("cafe.togoGuestTime" + slot(exchange, 6)));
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
  const bool isCafe = floorOf(exchange) == 1;
  const std::string last =
      isCafe ? "cafe.togoGuestTime" + slot(exchange, 6) : "togoServedAt" + slot(exchange, 9);
  const std::int64_t due = exchange.player.number(last) + exchange.player.number("togoGuestWait");
  payShown(exchange, "diamond", rules::priceOfWaiting(due - exchange.game.now() - LATENESS));
  exchange.player.set(last, 0);
}

// No time at all means that a guest is due.
void tellTimes(Player& shown, const Game& game) {
  const std::int64_t now = game.now();
  for (int slot = 1; slot <= 9; ++slot) {
    const std::int64_t served = shown.number("togoServedAt" + std::to_string(slot));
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

const Feature features::takeout = {
    .rows = ROWS,
    .values = "togoGuestTime*9 togoGuestWait",
    .atLogin = tellTimes,
};

}  // namespace server
