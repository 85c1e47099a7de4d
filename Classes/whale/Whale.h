#pragma once

#include "engine/base/Object.h"

// A visiting whale. The baby orders dishes, the others bring gifts.
class Whale : public engine::Object {
 public:
  void process() {}
  int getFoodCnt() const { return foodCnt; }

  int whaleId = 0;  // 0 the baby, 1 the daddy, 2 the mommy
  // The order.
  int chefId = 0;
  int foodId = 0;
  int foodCnt = 0;
};
