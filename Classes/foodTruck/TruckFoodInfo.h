#pragma once

#include "cookbook/StallRecipe.h"

// A recipe of the food truck. Its level is the truck's from which it is cooked.
class TruckFoodInfo : public StallRecipe {
 public:
  TruckFoodInfo* clone() const;
  bool isOpen() const override;
  Lock getLock() const override;
  int getBonus() const override;          // by the kitchen's pet
  int getTotalDiscount() const override;  // also an event's
  RecipePanel::Offer getOffer() const override;
};
