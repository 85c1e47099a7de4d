#pragma once

#include <vector>

#include "foodTruck/TruckFoodInfo.h"

// The food truck's recipes. A dish's id is its place in the list; each of the truck's levels opens two.
class TruckCookBookInfoManager : public engine::Object {
 public:
  TruckCookBookInfoManager();
  TruckFoodInfo* getFoodInfo(int id) const;

  std::vector<engine::Ref<TruckFoodInfo>> foods;
};
