#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>

#include "Classes/rules/Goods.h"

// What a restaurant's grade and its owner's level bring.
namespace rules {

// --- Grades

// The grade that a score reaches: its place among the scores that the grades ask for, the lowest first.
template <class Grades, class ScoreOf>
int gradeOf(std::int64_t score, const Grades& grades, ScoreOf scoreOf) {
  int reached = 0;
  for (const auto& grade : grades) {
    if (std::invoke(scoreOf, grade) > score) break;
    ++reached;
  }
  return std::max(reached - 1, 0);
}

// --- Treasures on both floors: one grows after the other

inline constexpr int TREASURE_SECONDS = 30 * 60;
// So many may lie there: on the first floor by the player's level, on the second by the manager's.
int mostTreasures(std::int64_t level);
constexpr int mostTreasuresInCafe(std::int64_t managerLevel) {
  return static_cast<int>(std::min<std::int64_t>(managerLevel, 7)) + 3;
}
// Each hides experience, and one other thing.
inline constexpr int TREASURE_EXP = 5;
int goldOfTreasure(int grade);

// --- Friends: the room for them is sold in steps, one after the other

constexpr std::int64_t roomForFriends(std::int64_t steps) {
  return 30 + 5 * steps;
}
// With each fourth social level one more is for sale.
constexpr std::int64_t mostRoomForFriends(std::int64_t socialLevel) {
  return roomForFriends(socialLevel / 4);
}

// --- The second floor's size, both sides together, before it is expanded

inline constexpr int SMALLEST_CAFE = 14;

// --- The first floor's food storage learns up to this level

inline constexpr int FOOD_STORAGE_SKILLS = 12;
// What each level adds.
inline constexpr int STORAGE_SLOTS_PER_SKILL = 5;
inline constexpr int SLOT_CAPACITY_PER_SKILL = 500;
// To the cafe's storage, each of its manager's skills.
inline constexpr int CAPACITY_PER_MANAGER_SKILL = 100;
// Gift cards for the next one.
constexpr int priceOfStorageSkill(int level) {
  return 2 * (level + 1);
}

}  // namespace rules
