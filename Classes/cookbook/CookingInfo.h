#pragma once

#include "engine/base/Object.h"

// One dish being cooked, or cooked and not yet carried away.
class CookingInfo : public engine::Object {
 public:
  static constexpr int DONE = 0;
  static constexpr int COOKING = 1;  // or waiting for its turn

  int chefId = 0;  // the oven's
  int slotId = 0;
  int category = 0;
  int foodId = 0;
  int cost = 0;
  int quantity = 0;
  int status = DONE;
  double endTime = 0, creDate = 0;  // server clock
};
