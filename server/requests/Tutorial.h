#pragma once

#include <cstdint>
#include <string_view>

namespace server {

class Player;

// A step of one of the two tutorials, "tutorial" or "cafe.tutorial", that the player has come to. A stored
// one only rises, and the end is for ever: its reward is given once.
void raiseStep(Player& player, std::string_view tutorial, std::int64_t step);

}  // namespace server
