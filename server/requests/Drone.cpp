#include "server/Features.h"
#include "server/Game.h"
#include "server/requests/Parts.h"
#include "server/requests/Upgrades.h"

namespace server {
namespace {

void buyDroneParts(Exchange& exchange) {
  buyParts(exchange, "droneItem");
}

void upgrade(Exchange& exchange) {
  raiseLevel(exchange, 9);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {4016, Proof::Signed, "upgrade the drone", "", "", "", upgrade},
    {4017, Proof::Signed, "buy drone parts", "", "", "", buyDroneParts},
    {4018, Proof::Signed, "buy all missing drone parts", "", "", "", buyDroneParts},
};

}  // namespace

const Feature features::drone = {
    .rows = ROWS,
    .values =
        "droneTime droneWhere droneGold droneItem*3 droneItemBuy*3 droneFoodCategory*4 droneFoodId*4 "
        "droneFoodCnt*4 droneFoodGold*4",
};

}  // namespace server
