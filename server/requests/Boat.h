#pragma once

#include <cstdint>

namespace server {

class Player;

// Whether one more boat part of that kind, counted from 1, is of use to the player.
bool needsBoatPart(const Player& player, std::int64_t kind);

}  // namespace server
