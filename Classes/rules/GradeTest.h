#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

// A grade test: how much a restaurant sells in three minutes.
namespace rules {

// The game counts the frames, of which none comes early.
inline constexpr int TEST_SECONDS = 180;
inline constexpr int TEST_FRAMES = 3600;

// So many guests come at a time.
inline constexpr int MOST_GUESTS = 40;
inline constexpr int MOST_BONUS_GUESTS = 10;  // for whom the food bank cares
inline int guestsFor(std::int64_t reputation) {
  return std::min(MOST_GUESTS, static_cast<int>(std::sqrt(std::max<std::int64_t>(reputation, 0) / 10)));
}

// A cashier takes so long for each who pays. Every level of training saves some frames.
constexpr int framesToPay(std::int64_t level) {
  return static_cast<int>(std::max<std::int64_t>(120 - 10 * level, 60));
}

}  // namespace rules
