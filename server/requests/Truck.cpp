#include "server/Features.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Parts.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/Upgrades.h"

namespace server {
namespace {

void buyTruckParts(Exchange& exchange) {
  buyParts(exchange, "truckItem");
}

void boostTruck(Exchange& exchange) {
  startBoost(exchange, "upgradeInfo", {{"category", 7}, {"itemId", 0}});
  Records cookings(exchange.player, "truckCookingInfo", "truckCookingInfo", "truckCooking");
  for (const pugi::xml_node cooking : cookings.all()) hurry(cooking, exchange.game.now());
  cookings.keep(exchange.player);
}

// The first dish is sold, which frees its slot.
void sellOut(Exchange& exchange) {
  const Records cookings(exchange.player, "truckCookingInfo", "truckCookingInfo", "truckCooking");
  const pugi::xml_node sold = cookings.find({{"status", 0}});
  if (!sold) throw Refusal{NOT_POSSIBLE, {"판매한 요리가 없습니다.", "The truck has sold nothing."}};
  cookings.root().remove_child(sold);
  cookings.keep(exchange.player);
  const std::int64_t level = Premises(exchange.player, 0).level(7, 0);
  if (drawAmount(exchange, rules::VIRORU, (level - 1) / 2 + 1) +
          drawPart(exchange, rules::TRUCK_PART, level > 0) >
      1)
    refuseDamaged("truckItem");
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {6056, Proof::Reported, "food truck sold out", "done.truckSaleCnt=1", "", "", sellOut},
    {6057, Proof::Signed, "boost the food truck", "", "", "", boostTruck},
    {6058, Proof::Signed, "buy truck parts", "", "", "", buyTruckParts},
};

}  // namespace

const Feature features::truck = {
    .rows = ROWS,
    .values = "truckCookingSlot truckItem*3",
    .states = {{4, "truckFoodInfo"}, {7, "truckCookingInfo"}},
};

}  // namespace server
