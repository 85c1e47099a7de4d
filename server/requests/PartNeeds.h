#pragma once

#include "Classes/rules/Goods.h"
#include "server/Row.h"

namespace server {

// Whether one more of that part is of use to the player: what takes it has been repaired, and isn't complete.
bool isPartOfUse(const Exchange& exchange, rules::Good part);

}  // namespace server
