#pragma once

#include "cookbook/RecipeCell.h"
#include "engine/base/Callback.h"

class TruckFoodInfo;

// One dish in the truck's cook book. The truck's levels open them.
class TruckCookBookItemInfo : public RecipeCell {
 public:
  // Hears which open one the player wants to see.
  using Selected = engine::Callback<TruckFoodInfo*>;
  TruckCookBookItemInfo(TruckFoodInfo* food, Selected selected);

 private:
  void onButtonClicked() override;

  engine::Ref<TruckFoodInfo> m_food;
  Selected m_selected;
};
