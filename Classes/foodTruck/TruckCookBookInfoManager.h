#pragma once

#include <vector>

#include "foodTruck/TruckFoodInfo.h"

// The food truck's recipes. A dish's id is its place in the list.
class TruckCookBookInfoManager : public engine::Object {
 public:
  TruckFoodInfo* getFoodInfo(int id) const {
    return id >= 0 && id < static_cast<int>(foods.size()) ? foods[id].get() : nullptr;
  }

  std::vector<engine::Ref<TruckFoodInfo>> foods;
};
