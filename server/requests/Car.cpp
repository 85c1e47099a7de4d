#include "server/Features.h"
#include "server/requests/Upgrades.h"

namespace server {
namespace {

void upgrade(Exchange& exchange) {
  raiseLevel(exchange, 10);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1294, Proof::Counted, "upgrade the car", "", "", "", upgrade},
};

}  // namespace

const Feature features::car = {
    .rows = ROWS,
};

}  // namespace server
