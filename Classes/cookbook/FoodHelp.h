#pragma once

#include "common/Popup.h"
#include "cookbook/FoodInfo.h"

// Tells why a recipe is still locked, and what it will be like.
class FoodHelp : public Popup {
 public:
  bool init(const FoodInfo* food, RecipeLocks locks);
};
