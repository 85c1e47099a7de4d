#include "Classes/rules/Restaurant.h"

#include <algorithm>

namespace rules {

int mostTreasures(std::int64_t level) {
  return static_cast<int>(std::min<std::int64_t>(level / 5, 9)) + 1;
}

// Every five grades are a tier.
int goldOfTreasure(int grade) {
  return 500 * (1 + std::max(grade - 1, 0) / 5);
}

bool canBeTreasure(Good good, std::int64_t count, int grade, int eventBonus) {
  if (good == GOLD) return count <= goldOfTreasure(grade) * (100 + eventBonus) / 100;
  return good == EXP ? count == TREASURE_EXP : count <= 1;
}

}  // namespace rules
