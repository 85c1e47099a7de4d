#pragma once

#include "Classes/rules/Goods.h"

// Whoever sells dishes from where they were cooked: the food truck, the stand for friends. The first place
// for a dish is open from the start.
namespace rules {

inline constexpr int STALL_SLOTS = 2;
inline constexpr Amount STALL_SLOT{VIRORU, 300};

// Social experience for a dish that the stand has sold out, before a rabbit adds to it.
constexpr int socialExpOfDish(int dish) {
  return 10 * dish + 10;
}

}  // namespace rules
