/*
 * Raises a rank by gained experience, paying for level after level until what is left no longer
 * reaches the next.
 */
#include "Classes/rules/Levels.h"

namespace rules {

std::int64_t expToNextLevel(std::int64_t level) {
  return level * 100;
}

Rank gainExp(Rank before, std::int64_t amount) {
  if (amount == 0 || before.level >= TOP_LEVEL) return before;
  auto [level, exp] = before;
  // From level 1 with 0, a gain of 350 pays 100 and 200: level 3 with 50 left.
  for (exp += amount; level < TOP_LEVEL && exp >= expToNextLevel(level); ++level)
    exp -= expToNextLevel(level);
  return {level, level == TOP_LEVEL ? 0 : exp};
}

std::int64_t expToNextFoodBankLevel(std::int64_t level) {
  // The formula would be negative at level 0.
  return level == 0 ? 100 : level * 2000 - 1000;
}

Rank gainFoodBankExp(Rank before, std::int64_t amount) {
  if (amount == 0) return before;
  auto [level, exp] = before;
  for (exp += amount; exp >= expToNextFoodBankLevel(level); ++level) exp -= expToNextFoodBankLevel(level);
  return {level, exp};
}

}  // namespace rules
