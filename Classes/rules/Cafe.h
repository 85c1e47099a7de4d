#pragma once

#include <cstdint>

namespace rules {

// Who may have the stair to the dessert cafe repaired.
constexpr bool canRepairStair(std::int64_t level, std::int64_t columns, std::int64_t rows) {
  return level >= 100 && columns >= 13 && rows >= 13;
}

}  // namespace rules
