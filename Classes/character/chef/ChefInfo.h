#pragma once

#include "character/CharacterInfo.h"

// The chef of an oven.
class ChefInfo : public CharacterInfo {
 public:
  ChefInfo() : CharacterInfo(KIND_CHEF) {}

  // The grades of the chef's recipes have opened the master recipe.
  bool checkMasterRecipeOpen() const;

  // While boosted, a chef cooks faster. Server clock.
  bool boosted = false;
  double boostStartTime = 0;
  double boostEndTime = 0;
};
