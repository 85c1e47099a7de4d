#pragma once

#include <array>

#include "engine/base/Object.h"

// One set of seasonal recipes: which of its five are offered, and which the player bought.
class EventFoodInfo : public engine::Object {
 public:
  int type = -1;  // the set, 0 to 11; its recipes stand in the kitchen's categories 11 to 22
  std::array<int, 5> recipeOn{};
  std::array<int, 5> recipeBuy{};
  std::array<int, 5> item{};
};
