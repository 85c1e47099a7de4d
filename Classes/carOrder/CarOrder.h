#pragma once

#include "shop/MapThing.h"
#include "user/Upgradable.h"

// The electric car that delivers for the second floor.
class CarOrder : public MapThing, public Upgradable {
 public:
  CarOrder() : MapThing(FrameOrder::CAR, TouchOrder::CAR) {}
};
