#pragma once

#include "common/Popup.h"

class FoodInfo;

// Congratulates the player: a recipe has gained a star, and one more side dish fits on its plate.
class FoodLevelUp : public Popup {
 public:
  bool init(const FoodInfo& food);
};
