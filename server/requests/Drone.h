#pragma once

#include <cstdint>

#include "server/Row.h"

namespace server {

// Whether one more drone part of that kind, counted from 1, is of use to the player.
bool needsDronePart(const Exchange& exchange, std::int64_t kind);

}  // namespace server
