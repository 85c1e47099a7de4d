#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

// Guests who take their food home. Each oven has one, who comes again and again.
namespace rules {

// By floor.
inline constexpr int TAKEOUT_SLOTS[] = {9, 6};
inline constexpr int LEAST_TAKEOUT_ORDER[] = {12, 4};

// What they order: a tenth of the portions that one cooking gives, or up to twice as much with the appetite,
// from 0 to this.
inline constexpr int BEST_APPETITE = 2;
constexpr int takeoutOrder(int floor, int portions, int appetite) {
  const int tenth = std::max(portions / 10, LEAST_TAKEOUT_ORDER[floor]);
  return tenth + tenth * appetite / 2;
}

// Experience for serving one on the first floor: up to so many times the least.
inline constexpr int LEAST_TAKEOUT_EXP = 5;
constexpr int rankForTakeout(std::int64_t level) {
  return static_cast<int>(std::min<std::int64_t>(level / 10, 9)) + 1;
}

// And on the second floor: more for a larger order.
inline int expForCafeTakeout(std::int64_t portions) {
  return static_cast<int>(std::sqrt(static_cast<double>(portions)) + 4);
}

}  // namespace rules
