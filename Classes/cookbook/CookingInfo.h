#pragma once

#include "engine/base/Object.h"

// One dish being cooked, or cooked and not yet carried away.
class CookingInfo : public engine::Object {
 public:
  int chefId = 0;  // the oven's
  int slotId = 0;
  int category = 0;
  int foodId = 0;
  int cost = 0;
  int quantity = 0;
  int status = 0;                   // 1 cooking, 0 finished
  double endTime = 0, creDate = 0;  // server clock
};
