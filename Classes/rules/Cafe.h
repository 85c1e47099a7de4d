#pragma once

#include <cstdint>

#include "Classes/rules/Upgrades.h"

namespace rules {

// Who may have the stair to the dessert cafe repaired.
inline constexpr int LEVEL_FOR_STAIR = 100, SIZE_FOR_STAIR = 13;
constexpr bool canRepairStair(std::int64_t level, std::int64_t columns, std::int64_t rows) {
  return level >= LEVEL_FOR_STAIR && columns >= SIZE_FOR_STAIR && rows >= SIZE_FOR_STAIR;
}
inline constexpr LevelPrice STAIR_PRICES[] = {{.gold = 25'000'000, .minutes = 3 * 24 * 60, .exp = 1732}};

}  // namespace rules
