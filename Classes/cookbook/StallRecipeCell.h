#pragma once

#include "cookbook/RecipeCell.h"
#include "cookbook/StallRecipe.h"
#include "engine/base/Callback.h"

// A card in the cook book of a stall. What can't be cooked yet says why.
class StallRecipeCell : public RecipeCell {
 public:
  // Hears which open one the player wants to see.
  using Selected = engine::Callback<StallRecipe*>;
  StallRecipeCell(StallRecipe* food, Selected selected);

 private:
  void onButtonClicked() override;

  engine::Ref<StallRecipe> m_food;
  Selected m_selected;
};
