#pragma once

#include <cstdint>

namespace server {

class Player;

// Portions have left the tables that can have brought so much gold, the dearest of them for that price. A
// test's result is no better than that.
void countForTest(Player& player, std::int64_t gold, std::int64_t dearest);

}  // namespace server
