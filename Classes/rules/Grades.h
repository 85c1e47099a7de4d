#pragma once

// The grades of a restaurant. Grade 0 is below all tiers.
namespace rules {

enum class Tier { BRONZE, SILVER, GOLD, CRYSTAL, STAR };
inline constexpr int TIERS = 5;
inline constexpr int GRADES_IN_TIER = 5;

constexpr int firstGradeOf(Tier tier) {
  return static_cast<int>(tier) * GRADES_IN_TIER + 1;
}
constexpr bool isInTier(int grade, Tier tier) {  // or in a better one
  return grade >= firstGradeOf(tier);
}

}  // namespace rules
