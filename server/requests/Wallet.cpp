#include "server/Features.h"
#include "server/requests/Packs.h"

namespace server {
namespace {

void buyGold(Exchange& exchange) {
  buyPack(exchange, "info/deco/deco31_info.xml", rules::GOLD);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {930, Proof::Counted, "buy gold", "", "", "", buyGold},
};

}  // namespace

const Feature features::wallet = {
    .rows = ROWS,
    .values = "buyCnt",
};

}  // namespace server
