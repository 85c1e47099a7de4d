#pragma once

#include <cstdint>

#include "Classes/rules/Contests.h"

namespace server {

class Player;

// So long a neighbour plays for the weekly contests. Who doesn't takes no part in them.
inline constexpr const char* HOURS_A_DAY = "playsContests";

// What a neighbour has reached in that week's contest by now; 0 when they take no part in it. It follows from
// the clock, and grows until the week is over.
std::int64_t resultOfNeighbour(const Player& neighbour, int floor, rules::Contest contest, std::int64_t week,
                               std::int64_t now);

}  // namespace server
