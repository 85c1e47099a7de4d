/*
 * Derives treasure limits and gold in steps of five levels or grades.
 */
#include "Classes/rules/Restaurant.h"

#include <algorithm>

#include "Classes/rules/Grades.h"

namespace rules {

int mostTreasures(std::int64_t level) {
  return static_cast<int>(std::min<std::int64_t>(level / 5, 9)) + 1;
}

int goldOfTreasure(int grade) {
  // Grades 0 to 5 give 500, grade 6 gives 1000.
  return 500 * (1 + std::max(grade - 1, 0) / GRADES_IN_TIER);
}

}  // namespace rules
