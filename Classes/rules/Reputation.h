#pragma once

#include <cstdint>

#include "Classes/rules/Ingredients.h"
#include "Classes/rules/Restaurant.h"

// What makes a restaurant known, beside what the data files say, and whom that brings.
namespace rules {

// For the food storage's skill, by its level.
constexpr std::int64_t reputationOfStorageSkill(std::int64_t level) {
  return level < 1 || level > FOOD_STORAGE_SKILLS ? 0 : 50 * level * (level + 1);
}

// For the skill of the cafe's manager.
constexpr int reputationOfManagerSkill(int level) {
  return level < 1 || level > MANAGER_SKILLS ? 0 : 500 * level * (level + 1);
}

// --- The cafe has as many guests as its reputation has steps.

inline constexpr int CAFE_GUESTS = 30;
// Reputation for so many of them.
constexpr int reputationForCafeGuests(int guests) {
  return 150 * guests * guests;
}
constexpr int cafeGuests(int reputation) {
  int guests = 0;
  while (guests < CAFE_GUESTS && reputationForCafeGuests(guests + 1) <= reputation) ++guests;
  return guests;
}

}  // namespace rules
