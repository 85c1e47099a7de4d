#pragma once

#include "cookbook/FoodHelp.h"
#include "rules/SeasonalRecipes.h"

// What a recipe of a season will be like, and what the player gets for mastering it.
class SeasonalRecipeHelp : public FoodHelp {
 public:
  bool init(const FoodInfo* food);
};

// The reward for a mastered one lies in the mailbox.
class SeasonalReward : public Popup {
 public:
  bool init(const FoodInfo* food, rules::SeasonalRecipe recipe);
  // There may be another one.
  void closeClicked() override;

 private:
  // The player knows of it now.
  void getHalloweenItem(rules::SeasonalRecipe recipe);
};

// In a quiet moment the player is told of each reward that they don't know of yet.
void expectSeasonalReward();
