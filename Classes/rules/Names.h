#pragma once

#include <cstdint>

// The manager's name and greeting, in game and server.
namespace rules {

// In letters, not bytes. The first name is a little longer.
inline constexpr int SHORTEST_NAME = 2;
inline constexpr int SHORTEST_FIRST_NAME = 3;
inline constexpr int LONGEST_NAME = 20;

// Another one costs so many Viroru, and may follow after a day.
inline constexpr int PRICE_OF_NAME = 1000;
inline constexpr std::int64_t SECONDS_OF_NAME = 86'400;

inline constexpr int LONGEST_GREETING = 48;

}  // namespace rules
