#include <string>

#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Floor.h"

namespace server {
namespace {

// Ground, walls and background belong to the saved layout that is in use.
void keepGrounds(Exchange& exchange) {
  const std::int64_t layout = exchange.fields.amount("storageIndex");
  if (layout > 2) refuseDamaged("storageIndex");
  for (const char* name : {"bgId", "outerWallId", "floorId", "wallId"}) {
    if (!exchange.fields.has(name)) continue;
    exchange.player.set(onFloor(exchange, name + std::to_string(layout + 1)), exchange.fields.amount(name));
  }
}

// The steps are numbered from the smallest restaurant, whose sides are 15 tiles together.
void keepSize(Exchange& exchange) {
  exchange.player.set(onFloor(exchange, "sizeIndex"), exchange.fields.amount("index") + 15);
}

constexpr const char* REPUTATION = "specialPoint cafe.specialPoint=specialPoint2";

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {11025, Proof::Counted, "save decoration", "gold=sellGold exp",
     "diamond=buyDiamond cash=buyCash gold=buyGold",
     "@decoInfo storageInfo foodInfo cafe.foodInfo=foodInfo2 specialPoint "
     "cafe.specialPoint=specialPoint2 "
     "tutorial",
     keepGrounds},
    {1205, Proof::Signed, "expand a floor", "exp", "gold cash diamond", "@decoInfo @specialPoint", keepSize},
    {1015, Proof::Counted, "sell stored decoration", "gold", "", "storageInfo"},
};

}  // namespace

const Feature features::decoration = {
    .rows = ROWS,
    .values = "storageIndex storageCnt sizeIndex friendStorage bgId*3 floorId*3 wallId*3",
    .states = {{0, "decoInfo"}, {8, "storageInfo"}},
};

}  // namespace server
