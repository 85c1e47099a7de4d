#include "server/Features.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/requests/Parts.h"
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

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {6056, Proof::Reported, "food truck sold out", "cash truckItem#=truckItem done.truckSaleCnt=1", "", ""},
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
