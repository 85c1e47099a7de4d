#pragma once

#include <cstdint>

#include "server/Row.h"

namespace server {

// A report says how many portions of the dish on the truck are sold; what the new ones bring is due then.
void countTruckSales(Exchange& exchange);

}  // namespace server
