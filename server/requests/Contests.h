#pragma once

#include <cstdint>
#include <string>

#include "Classes/rules/Contests.h"

namespace server {

class Game;
class Player;
struct Exchange;

// The player's own result of this week, as a balance.
std::string resultOfWeek(int floor, rules::Contest contest);
// The same of the week that the player is in, or the one before it.
std::int64_t resultIn(std::int64_t week, const Player& player, int floor, rules::Contest contest);

// What the request has added to the counters also counts for the week's contests.
void followContests(const Exchange& exchange, const Player& before);

// Who asks first in a new week ends the last one: its winners find their prizes in the mailbox, and all begin
// anew, each in the class of their level.
void endWeeks(Game& game);

}  // namespace server
