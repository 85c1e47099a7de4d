#include "server/requests/Earnings.h"

#include <algorithm>

#include "Classes/rules/Pets.h"
#include "Classes/rules/Sales.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/requests/Absence.h"
#include "server/requests/GradeTest.h"
#include "server/requests/Pets.h"
#include "server/requests/Recipes.h"
#include "server/requests/Season.h"

namespace server {
namespace {

constexpr const char* DUE = "salesDue";  // what sold portions may still bring

// Friends leave their tips in the tills. The report shows them, so they are the player's then.
void endAbsence(Exchange& exchange) {
  openRestaurant(exchange);
  for (const char* till : {"cashierGold1", "cashierGold2"}) {
    const std::int64_t shown = std::min(exchange.fields.amount(till), exchange.player.number(till));
    exchange.player.pay(till, shown);
    exchange.player.earn("gold", shown);
  }
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1013, Proof::Reported, "save earnings", "", "", ""},
    {11011, Proof::Reported, "sales while the app was closed", "", "", "", endAbsence},
    {1012, Proof::Reported, "sales during a visit", "", "", ""},
};

}  // namespace

void expectPayment(Exchange& exchange, std::int64_t gold) {
  exchange.player.earn(DUE, gold);
}

std::int64_t mostTips(const Exchange& exchange, std::int64_t payments) {
  // The pet may grow while its guests still eat.
  const int pet = levelOfPet(exchange.game, exchange.player, rules::PUPPY) + 1;
  const auto season = static_cast<int>(seasonAdvantage(exchange, SEASON_TIP));
  return rules::mostTips(payments, rules::tipOfPuppy(pet) + season);
}

void countSales(Exchange& exchange) {
  std::int64_t payments = 0;
  std::int64_t dearest = 0;
  for (const auto& [dish, portions] : exchange.things.gone(Thing::DISH)) {
    const std::int64_t price = priceOfPortion(exchange, dish);
    payments += portions * price;
    dearest = std::max(dearest, price);
  }
  if (payments == 0) return;
  const std::int64_t most = payments + mostTips(exchange, payments);
  expectPayment(exchange, most);
  countForTest(exchange.player, most, dearest);
}

void payEarnings(Exchange& exchange) {
  Player& player = exchange.player;
  const std::int64_t earned = std::min(exchange.fields.amount("gold"), player.number(DUE));
  player.earn("gold", earned);
  // A report tells all that has been earned until then, but for the tips of those who still eat.
  constexpr std::int64_t mostPortions = 200;
  constexpr std::int64_t dearestDish = 500;
  player.set(DUE, std::min(player.number(DUE) - earned, mostTips(exchange, mostPortions * dearestDish)));
}

const Feature features::earnings = {
    .rows = ROWS,
    .values = "cashierGold1 cashierGold2",
    // Those who still ate when the game ended have left nothing.
    .atReturn = [](Player& player, const Game& /*game*/) { player.set(DUE, 0); },
};

}  // namespace server
