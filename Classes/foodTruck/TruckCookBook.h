#pragma once

#include "cookbook/StallCookBook.h"

class FoodTruck;

// The cook book of the food truck, which also sells its boost.
class TruckCookBook : public StallCookBook {
 public:
  bool init(FoodTruck* truck);
};
