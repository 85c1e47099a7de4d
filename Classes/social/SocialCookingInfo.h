#pragma once

#include "engine/base/Object.h"

// A dish that the stand for friends cooks or sells.
class SocialCookingInfo : public engine::Object {
 public:
  int slotId = 0;
  int foodId = 0;
  int price = 0;
  int status = 0;                   // 1 cooking, 0 finished
  int touch = 0;                    // portions sold
  double endTime = 0, creDate = 0;  // server clock
};
