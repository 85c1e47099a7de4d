#include "server/Features.h"

namespace server {
namespace {

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {930, Proof::Counted, "buy gold", "gold", "cash diamond", ""},
};

}  // namespace

const Feature features::wallet = {
    .rows = ROWS,
    .values = "cash gold diamond buyCnt",
};

}  // namespace server
