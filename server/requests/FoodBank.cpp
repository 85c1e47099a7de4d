/*
 * Trades dishes from the player's stock for experience and a small drawn bonus, and makes each
 * place of the bank wait before it takes the next donation. A donation passes from the check of
 * the place and its wait, through taking the portions and crediting them, to storing when the next
 * one may come. A second request pays to end that wait. Both check the place in the same way and
 * share one stored time for each place.
 */
#include "Classes/rules/FoodBank.h"

#include "Classes/rules/Waiting.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Player.h"
#include "server/Refusal.h"
#include "server/requests/Floor.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/Recipes.h"
#include "server/requests/Shown.h"

namespace server {
namespace {

[[noreturn]] void refuseDonation() {
  throw Refusal{NOT_POSSIBLE, {"지금은 기부할 수 없습니다.", "This place takes no donation now."}};
}

// One to which the bank gives already.
std::int64_t placeOf(const Exchange& exchange) {
  const Player& player = exchange.player;
  const std::int64_t place = exchange.fields.amount("index");
  // Places count from 0 and the level itself is included, so a foodBankLevel of 0 opens place 0.
  // The upgrade must be there as well.
  if (place >= rules::FOOD_BANK_PLACES || place > player.number("foodBankLevel") ||
      Premises(player, 0).level(rules::UPGRADE_FOOD_BANK, 0) == 0)
    refuseDonation();
  return place;
}

// Requests count places from 0 and the stored names from 1: place 0 waits under foodBankTime1.
std::string timeOf(std::int64_t place) {
  return "foodBankTime" + std::to_string(place + 1);
}

void donate(Exchange& exchange) {
  Player& player = exchange.player;
  const std::int64_t place = placeOf(exchange);
  const std::int64_t now = exchange.game.now();
  const std::int64_t left = player.number(timeOf(place)) - now;
  if (left > LATENESS) refuseDonation();
  const auto& [portions, wait, diamonds] = rules::DONATION_PLACES[place];
  // The floor is part of the dish's key, so portions leave the stock of the floor that the request
  // names.
  const Thing dish{
      Thing::DISH,
      {floorOf(exchange), exchange.fields.amount("foodCategory"), exchange.fields.amount("foodId")}};
  exchange.things.take(dish, portions);
  const std::int64_t exp = rules::expOfDonation(place, priceOfPortion(exchange, dish));
  player.earn("foodBankExp", exp);
  player.earn("exp", exp);
  player.earn("done.donationPoints", exp);
  // The two draws together must come to exactly 1. From 10 `diamonds` up, the viroru draw is
  // called with 0 instead of 1.
  if (drawAmount(exchange, rules::DIAMOND, 1) + drawAmount(exchange, rules::VIRORU, diamonds < 10 ? 1 : 0) !=
      1)
    refuseDamaged("diamond");
  player.set(timeOf(place), beginWaiting(now, left) + wait);
  player.earn("foodBankCnt" + std::to_string(place + 1), 1);
}

// Moves the place's time to now, so donate finds nothing left to wait for. Payment stands first,
// so a refusal there leaves the time as it was.
void endWait(Exchange& exchange) {
  const std::string time = timeOf(placeOf(exchange));
  const std::int64_t now = exchange.game.now();
  payNotToWait(exchange, exchange.player.number(time) - now, rules::priceOfWaiting);
  exchange.player.set(time, now);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {933, Proof::Reported, "donate to the food bank", "done.donationCnt=1", "", "", donate},
    {934, Proof::Signed, "donate again now", "", "", "", endWait},
};

}  // namespace

const Feature features::foodBank = {
    .rows = ROWS,
    .values = "foodBankLevel foodBankTime*6 foodBankCnt*6",
};

}  // namespace server
