#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "Classes/rules/Contests.h"

namespace server {

class Game;
class Player;
struct Exchange;

// The player's own result of this week, as a balance.
std::string resultOfWeek(int floor, rules::Contest contest);
// Everybody's result of a week that is over or runs, but for the neighbours'.
std::map<std::int64_t, std::int64_t> resultsIn(std::int64_t week, Game& game, int floor,
                                               rules::Contest contest);

// A player's week begins with their first request in it, in the class of the level that they have then.
void beginWeek(Player& player, Game& game);

// What the request has added to the counters also counts for the week's contests.
void followContests(const Exchange& exchange, const Player& before);

// Who asks first in a new week ends the last one: its winners find their prizes in the mailbox.
void endWeeks(Game& game);

}  // namespace server
