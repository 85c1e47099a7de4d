#include <algorithm>
#include <string>

#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"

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

// The second floor's slots also remember what the next guest wants.
void cafeGuestLeft(Exchange& exchange, const char* food, const char* count) {
  const std::string number = slot(exchange, 6);
  exchange.player.set("cafe.togoGuestTime" + number, exchange.game.now());
  exchange.player.set("cafe.togoGuestFood" + number, exchange.fields.amount(food));
  exchange.player.set("cafe.togoGuestCnt" + number, exchange.fields.amount(count));
}

void cafeGuestServed(Exchange& exchange) {
  cafeGuestLeft(exchange, "nextFoodId", "nextFoodCnt");
}

void cafeGuestDeclined(Exchange& exchange) {
  cafeGuestLeft(exchange, "foodId", "foodCnt");
}

void callGuest(Exchange& exchange) {
  if (exchange.fields.number("floor") == 1) {
    exchange.player.set("cafe.togoGuestTime" + slot(exchange, 6), 0);
  } else {
    exchange.player.set("togoServedAt" + slot(exchange, 9), 0);
  }
}

// No time at all means that a guest is due.
void tellTimes(Player& shown, std::int64_t now) {
  for (int slot = 1; slot <= 9; ++slot) {
    const std::int64_t served = shown.number("togoServedAt" + std::to_string(slot));
    shown.set("togoGuestTime" + std::to_string(slot),
              served == 0 ? 0 : std::max<std::int64_t>(now - served, 1));
  }
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {916, Proof::Reported, "takeout guest served", "gold=gold2 cash exp truckItem#=truckItem done.togoCnt=1",
     "", "", guestLeft},
    {909, Proof::Signed, "takeout guest declined", "", "", "", guestLeft},
    {913, Proof::Signed, "takeout guest called", "", "diamond", "", callGuest},
    {1916, Proof::Reported, "second floor's takeout guest served",
     "gold=gold2 exp cafe.pantryItem#=pantryItem cafe.foodStoreItem#=foodStoreItem done.togoCnt2=1", "", "",
     cafeGuestServed},
    {1909, Proof::Signed, "second floor's takeout guest declined", "", "", "", cafeGuestDeclined},
};

}  // namespace

const Feature features::takeout = {
    .rows = ROWS,
    .values = "togoGuestTime*9 togoGuestWait",
    .atLogin = tellTimes,
};

}  // namespace server
