#pragma once

#include <cstdint>

namespace server {

class Game;
class Player;

// A floor's reputation, as its stored layout and the levels that were paid for make it.
std::int64_t reputationOf(const Game& game, const Player& player, int floor);

}  // namespace server
