#pragma once

#include <cstdint>

namespace rules {

// The week of the contests begins on Monday at midnight in Korea, wherever the server stands.
inline constexpr std::int64_t WEEK = 604'800;
inline constexpr std::int64_t FIRST_WEEK = 313'200;  // Monday, January 5th, 1970

constexpr std::int64_t weekOf(std::int64_t time) {
  return (time - FIRST_WEEK) / WEEK;
}
constexpr std::int64_t startOfWeek(std::int64_t week) {
  return FIRST_WEEK + week * WEEK;
}

}  // namespace rules
