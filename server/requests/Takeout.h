#pragma once

#include "server/Row.h"

namespace server {

// A chef is new on a floor: their first takeout guest takes as long as all others.
void expectTakeout(Exchange& exchange, int floor, std::int64_t chef);

}  // namespace server
