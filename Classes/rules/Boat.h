#pragma once

#include <algorithm>
#include <cstdint>

#include "Classes/rules/Grades.h"
#include "Classes/rules/Upgrades.h"

// The boat that comes to the dock, waits for an order of dishes and leaves. Its level is 0 until the dock is
// repaired.
namespace rules {

inline constexpr int BOAT_LEVELS = 3;
inline constexpr Tier TIER_FOR_DOCK = Tier::GOLD;  // to have it repaired

// --- Its visits, in seconds by its level: it comes so long after it was ordered, and stays so long

inline constexpr std::int64_t BOAT_WAIT[] = {0, 43'200, 36'000, 28'800};
inline constexpr std::int64_t BOAT_STAY[] = {0, 57'600, 86'400, 86'400};

// --- Its upgrades: the first one repairs the dock

inline constexpr LevelPrice BOAT_PRICES[BOAT_LEVELS] = {
    {.gold = 1'000'000, .minutes = 24 * 60, .exp = 316, .reputation = 158},
    {.gold = 5'000'000, .minutes = 5 * 24 * 60, .parts = 10, .exp = 708, .reputation = 354},
    {.gold = 10'000'000, .minutes = 7 * 24 * 60, .parts = 30, .exp = 1000, .reputation = 500},
};
// Of each kind, for the level after that one.
constexpr int partsForBoat(std::int64_t level) {
  return level < BOAT_LEVELS ? BOAT_PRICES[level].parts : 0;
}
// Whether one more is of use to whoever has so many of a kind.
constexpr bool needsBoatPart(std::int64_t level, bool isUpgrading, std::int64_t owned) {
  if (level == 1) return owned < partsForBoat(1) + partsForBoat(2);
  return level == 2 && !isUpgrading && owned < partsForBoat(2);
}

// --- The order: rows of boxes, each row with one dish and as much of it in each box

inline constexpr int BOAT_ROWS = 4;
inline constexpr int BOAT_BOXES = 4;  // in a row
inline constexpr int FULL_BOAT_ROW = (1 << BOAT_BOXES) - 1;

// One of a chef's recipes is ordered, by its place in the cook book. A better boat doesn't come for easy
// ones.
struct BoatRecipes {
  int first, last;
};
constexpr BoatRecipes boatRecipes(std::int64_t boatLevel, std::int64_t chefLevel) {
  const int level = static_cast<int>(std::min<std::int64_t>(chefLevel, 6));
  return {boatLevel > 1 && level >= 4 ? level - 3 : 0, level + 1};
}

// Portions in a box, by the recipe's level. The bonus is the kitchen's, in percent; the appetite is drawn.
inline constexpr int BIGGEST_BOAT_APPETITE = 2;
constexpr int boatPortions(int chef, int recipe, int recipeLevel, int bonus, int appetite) {
  constexpr int byLevel[] = {120, 150, 180, 210, 240, 270, 315, 360};
  const bool isBeginners = recipeLevel == 0 && recipe == 0 && chef < 2;
  const int usual = isBeginners ? 40 * (chef + 1) : byLevel[std::clamp(recipeLevel, 0, 7)];
  const int portions = usual * (100 + bonus) / 100;
  return portions + portions * appetite / 2;
}

// --- What a complete order brings, besides the gold for each box and what is drawn: experience for what one
// box of each row has cost, and a gold for each second until the boat would have left

constexpr std::int64_t expOfBoatOrder(std::int64_t gold) {
  return std::max<std::int64_t>(gold / 400, 1);
}

}  // namespace rules
