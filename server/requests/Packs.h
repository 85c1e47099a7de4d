#pragma once

#include "Classes/rules/Goods.h"
#include "server/Row.h"

namespace server {

// A pack of the currency shop: so much of a good, and a bonus, for a price in one of some currencies. The
// request tells what the player was shown; refuses what no pack of the data file offers.
void buyPack(Exchange& exchange, const char* file, rules::Good good);

}  // namespace server
