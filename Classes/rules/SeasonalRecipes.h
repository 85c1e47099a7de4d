#pragma once

#include "Classes/rules/Goods.h"

// Recipes for the seasons: a set of five for each month, sold in that month alone.
namespace rules {

struct SeasonalRecipe {
  int set = 0;
  int place = 0;  // in the set

  friend constexpr bool operator==(SeasonalRecipe, SeasonalRecipe) = default;
};
inline constexpr int SEASONAL_SETS = 12;
// The first set's cook book. Those before it are the first floor's chefs'.
inline constexpr int FIRST_SEASONAL_BOOK = 11;
inline constexpr int RECIPES_OF_SET = 5;

// By set.
inline constexpr int SEASONAL_MONTHS[SEASONAL_SETS] = {10, 2, 9, 12, 1, 11, 3, 4, 5, 6, 7, 8};

constexpr int levelFor(SeasonalRecipe recipe) {
  return 10 * (recipe.place + 1);
}
constexpr Amount priceOf(SeasonalRecipe recipe) {
  constexpr int setsForViroru = 5;
  return recipe.set < setsForViroru ? Amount{VIRORU, 100 * (recipe.place + 1)}
                                    : Amount{GOLD, 1'000'000 * (recipe.place + 1)};
}

// --- What a player gets once who has mastered one: diamonds, or a decoration. One of these comes in two
// parts.

struct MasteryReward {
  int diamonds = 0;
  int category = 0;  // of the room's decorations
  int item = -1, secondItem = -1;
};
constexpr MasteryReward rewardFor(SeasonalRecipe recipe) {
  constexpr int floorAcc = 2;
  constexpr int wallAcc = 4;
  constexpr MasteryReward harvest[RECIPES_OF_SET] = {
      {0, wallAcc, 1200}, {0, wallAcc, 1201}, {0, floorAcc, 1200}, {0, floorAcc, 1201}, {0, floorAcc, 1202}};
  constexpr MasteryReward newYear[RECIPES_OF_SET] = {{0, wallAcc, 1400},
                                                     {0, wallAcc, 1401},
                                                     {0, wallAcc, 1402},
                                                     {0, wallAcc, 1403},
                                                     {0, floorAcc, 1400, 1401}};
  constexpr int firstItems[] = {200, 500, 0, 310};
  if (recipe.set > 4) return {.diamonds = 10 * (recipe.place + 1)};
  if (recipe.set == 4) return newYear[recipe.place];
  if (recipe.set == 2) return harvest[recipe.place];
  return {0, floorAcc, firstItems[recipe.set] + recipe.place};
}

// The recipe that brings such a decoration.
constexpr SeasonalRecipe recipeFor(int category, int item) {
  for (SeasonalRecipe recipe; recipe.set < SEASONAL_SETS; ++recipe.set) {
    for (recipe.place = 0; recipe.place < RECIPES_OF_SET; ++recipe.place) {
      const MasteryReward reward = rewardFor(recipe);
      if (reward.category == category && (reward.item == item || reward.secondItem == item)) return recipe;
    }
  }
  return {};
}

}  // namespace rules
