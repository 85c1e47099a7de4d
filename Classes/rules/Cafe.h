#pragma once

#include <cstdint>

#include "Classes/rules/Upgrades.h"

namespace rules {

// Who may have the stair to the dessert cafe repaired.
constexpr bool canRepairStair(std::int64_t level, std::int64_t columns, std::int64_t rows) {
  return level >= 100 && columns >= 13 && rows >= 13;
}
inline constexpr LevelPrice STAIR_PRICES[] = {{.gold = 25'000'000, .minutes = 3 * 24 * 60, .exp = 1732}};

}  // namespace rules
