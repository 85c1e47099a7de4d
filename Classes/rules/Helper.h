#pragma once

#include <cstdint>

// The helper, who looks after all of the player's friends once a day.
namespace rules {

inline constexpr int HELPER_FROM_SOCIAL_LEVEL = 3;
inline constexpr int HELPER_SECONDS = 60;  // until she is back

// In viroru, for each five friends or fewer.
constexpr int priceOfHelper(int friends) {
  return (friends + 4) / 5;
}

// Who sends her away finds some gold, in thousands, and experience.
inline constexpr int LEAST_HELPER_GOLD = 1, MOST_HELPER_GOLD = 5;
constexpr bool isGoldOfHelper(std::int64_t gold) {
  return gold % 1000 == 0 && gold >= 1000 * LEAST_HELPER_GOLD && gold <= 1000 * MOST_HELPER_GOLD;
}
constexpr std::int64_t expOfHelper(std::int64_t gold) {
  return gold / 100;
}

}  // namespace rules
