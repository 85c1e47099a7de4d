#pragma once

#include <cstdint>

namespace server {

class Player;

// Portions have left the tables that can have brought so much gold. A test's result is no better than that.
void countForTest(Player& player, std::int64_t gold);

}  // namespace server
