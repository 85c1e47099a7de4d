#pragma once

#include <cstdint>

#include "cookbook/FoodInfo.h"

// A dish of the truck, with the player's progress.
class TruckFoodInfo : public engine::Object {
 public:
  void setGrade() { grade = rules::starsOf(cookingCnt); }

  int foodId = 0;
  std::int64_t cookingCnt = 0;
  int grade = 1;
};
