#pragma once

#include <cstdint>

namespace server {

class Game;
class Player;

// What the shop offers for a time: a theme at a lower price each week, and the seasonal recipes of each
// month.

// The best that the player has seen since the login: their game may not know yet that an offer is over.
int discountOn(int theme, const Player& player, const Game& game);  // percent
bool wasMonth(int month, const Player& player, const Game& game);

// The month, and when it begins and ends.
void tellMonth(Player& shown, const Game& game);

}  // namespace server
