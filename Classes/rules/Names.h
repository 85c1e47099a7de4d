#pragma once

#include <cstdint>

// Managers' names, in game and server.
namespace rules {

// In letters. The first name is a little longer.
inline constexpr int SHORTEST_NAME = 2;
inline constexpr int SHORTEST_FIRST_NAME = 3;

// Another one costs so many Viroru, and may follow after a day.
inline constexpr int PRICE_OF_NAME = 1000;
inline constexpr std::int64_t SECONDS_OF_NAME = 86'400;

}  // namespace rules
