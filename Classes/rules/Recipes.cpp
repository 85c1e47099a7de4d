/*
 * Turns cookings into stars by a table of thresholds, and compares a chef's progress with a
 * recipe's needs.
 */
#include "Classes/rules/Recipes.h"

#include <algorithm>
#include <array>

namespace rules {
namespace {

// Cookings that bring the first star, the second, and so on.
constexpr std::array<int, ALL_STARS> COOKINGS{0, 10, 40, 90, 160, 250};

}  // namespace

int starsOf(std::int64_t cookings) {
  // Counts the thresholds reached: 0 cookings give 1 star, 10 give 2.
  return static_cast<int>(std::ranges::upper_bound(COOKINGS, cookings) - COOKINGS.begin());
}

int cookingsForNextStar(int stars) {
  // With all stars this stays at 250.
  return COOKINGS.at(std::clamp(stars, 0, ALL_STARS - 1));
}

RecipeLocks locksOf(const RecipeNeeds& recipe, const ChefProgress& chef) {
  return {
      .level = recipe.level > 0 && chef.trainings + 1 < recipe.level,
      .coupon = chef.pieces < recipe.pieces,
      .master = recipe.isMasterRecipe && chef.stars < STARS_FOR_MASTER_RECIPE,
  };
}

}  // namespace rules
