#pragma once

#include <cstdint>

// How players rise with what they gain.
namespace rules {

struct Rank {
  std::int64_t level = 0;
  std::int64_t exp = 0;  // since that level was reached

  bool operator==(const Rank&) const = default;
};

// --- The player's level and the social level, which end at the top one

inline constexpr int TOP_LEVEL = 999;
std::int64_t expToNextLevel(std::int64_t level);
// What is left over counts for the level after.
Rank gainExp(Rank before, std::int64_t amount);
// What is bought, hired, trained or upgraded brings twice the experience that its price list names.
constexpr std::int64_t expOfPurchase(std::int64_t listed) {
  return 2 * listed;
}

// --- The food bank's level, which has no end

std::int64_t expToNextFoodBankLevel(std::int64_t level);
Rank gainFoodBankExp(Rank before, std::int64_t amount);

}  // namespace rules
