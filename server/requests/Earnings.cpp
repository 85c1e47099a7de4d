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
    const std::int64_t paid = sellToGuests(exchange, dish, portions);
    payments += paid;
    dearest = std::max(dearest, paid / portions);
  }
  if (payments == 0) return;
  const std::int64_t most = payments + mostTips(exchange, payments);
  expectPayment(exchange, most);
  countForTest(exchange.player, most, dearest);
}

void payEarnings(Exchange& exchange) {
  const std::int64_t earned = std::min(exchange.fields.amount("gold"), exchange.player.number(DUE));
  exchange.player.pay(DUE, earned);
  exchange.player.earn("gold", earned);
}

const Feature features::earnings = {
    .rows = ROWS,
    .values = "cashierGold1 cashierGold2",
};

}  // namespace server
