#pragma once

#include <cstdint>

namespace server {

class Player;

// The player owns it from now on; see the game's challenge/SkinInfo.h for the numbers.
void giveSkin(Player& player, std::int64_t category, std::int64_t item, std::int64_t skin);

}  // namespace server
