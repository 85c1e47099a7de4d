#pragma once

#include <cstdint>

#include "server/Row.h"

namespace server {

// Whether one more store part of that kind, counted from 1, is of use to the player: for the shelves, or for
// a larger cafe.
bool needsStorePart(const Exchange& exchange, std::int64_t kind);

}  // namespace server
