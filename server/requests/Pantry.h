#pragma once

#include <cstdint>

#include "server/Row.h"

namespace server {

// What the cafe's pantry holds, and how much it can.
std::int64_t ingredientsIn(const Exchange& exchange);
std::int64_t pantryCapacity(const Exchange& exchange);

}  // namespace server
