#pragma once

#include "cookbook/StallRecipe.h"

// A recipe of the food truck. Its level is the truck's from which it is cooked.
class TruckFoodInfo : public StallRecipe {
 public:
  bool isOpen() const override;
  Lock getLock() const override;
  // Also with what the kitchen's pet adds, and an event.
  RecipePanel::Offer getOffer() const override;
};
