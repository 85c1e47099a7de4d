#include "Classes/rules/Prices.h"
#include "Classes/rules/Restaurant.h"
#include "server/Features.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"

namespace server {
namespace {

// All that is missing for the boat's next level.
void buyBoatParts(Exchange& exchange) {
  const Records levels(exchange.player, "upgradeInfo", "upgradeInfo", "upgrade");
  const std::int64_t level = valueOf(levels.find({{"category", 5}}), "upgradeLevel");
  if (level != 1 && level != 2) {
    throw Refusal{NOT_POSSIBLE, {"필요한 보트 부품이 없습니다.", "The boat needs no parts."}};
  }
  const std::int64_t needed = rules::BOAT_PARTS[level];
  for (int kind = 1; kind <= 10; ++kind) {
    const std::string part = "boatItem" + std::to_string(kind);
    const std::int64_t missing = needed - exchange.player.number(part);
    if (missing <= 0) continue;
    exchange.player.pay("cash", missing * rules::PART_PRICE);
    exchange.player.earn(part, missing);
  }
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1092, Proof::Signed, "buy boat parts", "", "", "", buyBoatParts},
};

}  // namespace

const Feature features::boat = {
    .rows = ROWS,
    .values = "boatItem*10",
};

}  // namespace server
