#pragma once

#include "engine/base/Object.h"

// A dish that the truck cooks or sells.
class TruckCookingInfo : public engine::Object {
 public:
  int slotId = 0;
  int foodId = 0;
  int cost = 0;
  int quantity = 0;
  int touch = 0;                    // portions sold
  int status = 0;                   // 1 cooking, 0 finished
  double endTime = 0, creDate = 0;  // server clock
};
