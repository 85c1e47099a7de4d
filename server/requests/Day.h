#pragma once

#include <string>

#include "server/Player.h"

namespace server {

class Game;

// A player's day begins here, whether they log in or midnight passes while their game is open. Each feature
// looks whether it has begun there already.
void beginDay(Player& player, Game& game);

// With all that is worked out as it is told.
Player asTold(const Player& player, const Game& game);
// What the game hears of the day, at the login and after each midnight.
std::string valuesOfDay(const Player& told);

}  // namespace server
