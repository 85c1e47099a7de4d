#pragma once

namespace server {

class Game;
class Player;

// What the shop offers for a time: the seasonal recipes of each month.

// Also a day ago: the player's game may not know yet that the month is over.
bool wasMonth(int month, const Game& game);

// The month, and when it begins and ends.
void tellMonth(Player& shown, const Game& game);

}  // namespace server
