#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

// A grade test: how much a restaurant sells in three minutes.
namespace rules {

// The game counts the frames, of which none comes early.
inline constexpr int TEST_SECONDS = 180;
inline constexpr int TEST_FRAMES = 3600;

// --- Guests: how many come at a time, and for how many frames each eats

inline constexpr int MOST_GUESTS = 40;
inline constexpr int MOST_BONUS_GUESTS = 10;  // for whom the food bank cares
inline int guestsFor(std::int64_t reputation) {
  return std::min(MOST_GUESTS, static_cast<int>(std::sqrt(std::max<std::int64_t>(reputation, 0) / 10)));
}
inline constexpr int MEAL_FRAMES = 400;

// So many of them can eat during a test, and so many can pay and leave a tip.
constexpr std::int64_t mostMealsInTest(std::int64_t guests) {
  return guests * (TEST_FRAMES / MEAL_FRAMES);
}

}  // namespace rules
