#pragma once

#include <cstdint>

#include "Classes/rules/Goods.h"
#include "Classes/rules/Grades.h"

// The food truck on the street.
namespace rules {

inline constexpr int TRUCK_LEVELS = 6;
inline constexpr Tier TIER_FOR_TRUCK = Tier::BRONZE;  // to have it repaired

// --- A sold-out dish brings one thing that is drawn, or nothing: the more portions, the surer

inline constexpr int PORTIONS_FOR_VIRORU = 3;  // fewer never bring any
// `luck` is drawn, up to the truck's level.
constexpr int viroruOfTruck(int luck) {
  return (luck - 1) / 2 + 1;
}

// Frames that a guest waits for a portion, unless the player hands it out.
constexpr int framesAtTruck(int level) {
  return 100 - 10 * level;
}

}  // namespace rules
