#pragma once

#include "shop/MapThing.h"
#include "user/Upgradable.h"

// The house where dishes are given away. It is broken at level 0.
class FoodBank : public MapThing, public Upgradable {
 public:
  FoodBank() : MapThing(FrameOrder::FOOD_BANK, TouchOrder::FOOD_BANK) {}
};
