#pragma once

#include "character/MovingCharacter.h"
#include "cookbook/FoodInfo.h"
#include "deco/ChairInfo.h"

// A guest of the restaurant.
class GuestInfo : public MovingCharacter {
 public:
  GuestInfo() : MovingCharacter(KIND_SERVER) {}

  enum Status { CALLING = 4, WAITING_FOR_DISH = 5, EATING = 6 };
  virtual void setStatus(int next) { status = next; }

  engine::Weak<ChairInfo> chair;
  engine::Ref<FoodInfo> dish;  // which they eat
  int payment = 0;
};
