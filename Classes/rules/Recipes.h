#pragma once

#include <cstdint>

// What players make of their recipes, and which of them a chef can cook.
namespace rules {

// --- Stars for cooking a recipe often. With all of them it is mastered.

inline constexpr int ALL_STARS = 6;
int starsOf(std::int64_t cookings);
// At so many cookings the next star comes.
int cookingsForNextStar(int stars);

constexpr bool isMastered(int stars) {
  return stars >= ALL_STARS;
}

// What the truck or the stand cooks gets cheaper with each star, in percent.
constexpr int discountOfStars(int stars) {
  return 2 * (stars - 1);
}

// --- What a chef can cook

// They begin with two recipes, and each training brings one.
constexpr int recipesOfChef(int trainings) {
  return 2 + trainings;
}

// So many recipe pieces of a chef's line open their legend recipe.
inline constexpr int LEGEND_PIECES = 10;

// The ids of a chef's legend and master recipe. The latter opens when all eight that they learn are mastered.
inline constexpr int LEGEND_RECIPE = 7;
inline constexpr int MASTER_RECIPE = 8;
inline constexpr int STARS_FOR_MASTER_RECIPE = 8 * ALL_STARS;
constexpr bool isLearned(std::int64_t recipe) {
  return recipe != LEGEND_RECIPE && recipe != MASTER_RECIPE;
}

// What a recipe asks of its chef, and how far the chef is.
struct RecipeNeeds {
  int level = 0;   // counted from 1; 0: any
  int pieces = 0;  // of the chef's line
  bool isMasterRecipe = false;
};
struct ChefProgress {
  int trainings = 0;
  int pieces = 0;
  int stars = 0;  // of the recipes before the master recipe
};

// What still keeps a chef from a recipe: their training, missing recipe pieces, or recipes to be mastered
// before.
struct RecipeLocks {
  bool level = false, coupon = false, master = false;
  explicit operator bool() const { return level || coupon || master; }
};
RecipeLocks locksOf(const RecipeNeeds& recipe, const ChefProgress& chef);

}  // namespace rules
