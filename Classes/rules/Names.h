#pragma once

#include <algorithm>
#include <cstdint>
#include <string_view>

// Names and greetings, in game and server. They are measured in letters, not bytes.
namespace rules {

constexpr std::ptrdiff_t lettersIn(std::string_view text) {
  return std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; });
}

// Of the manager, whose first name is a little longer, and of staff and animals.
inline constexpr int SHORTEST_NAME = 2;
inline constexpr int SHORTEST_FIRST_NAME = 3;
inline constexpr int LONGEST_NAME = 20;

// Another one costs so many Viroru, and may follow after a day.
inline constexpr int PRICE_OF_NAME = 1000;
inline constexpr std::int64_t SECONDS_OF_NAME = 86'400;

inline constexpr int LONGEST_GREETING = 48;

}  // namespace rules
