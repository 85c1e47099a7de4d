#pragma once

#include "cookbook/StallRecipes.h"
#include "foodTruck/TruckFoodInfo.h"

// The food truck's recipes; each of its levels opens two.
class TruckCookBookInfoManager : public StallRecipes<TruckFoodInfo> {
 public:
  TruckCookBookInfoManager() : StallRecipes("cook/truck_food_info.xml") {}
};
