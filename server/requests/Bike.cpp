#include "server/Features.h"
#include "server/requests/Upgrades.h"

namespace server {
namespace {

void upgrade(Exchange& exchange) {
  raiseLevel(exchange, 6);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {14009, Proof::Counted, "upgrade the bike", "", "", "", upgrade},
};

}  // namespace

const Feature features::bike = {
    .rows = ROWS,
    .values = "bikeTime bikeGold bikeBonus bikeWait bikeWhere bikeChefId*3 bikeFoodId*3 bikeFoodCnt*3",
};

}  // namespace server
