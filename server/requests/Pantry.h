#pragma once

#include <cstdint>

#include "server/Row.h"

namespace server {

// What the cafe's pantry holds, and how much it can.
std::int64_t ingredientsOf(const Player& player);
std::int64_t pantryCapacity(const Exchange& exchange);

// Whether one more pantry part of that kind, counted from 1, is of use to the player.
bool needsPantryPart(const Exchange& exchange, std::int64_t kind);

}  // namespace server
