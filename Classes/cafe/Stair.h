#pragma once

#include "shop/MapThing.h"
#include "user/Upgradable.h"

// The way up to the second floor. It is broken at level 0, and repairing it is its only upgrade.
class Stair : public MapThing, public Upgradable {
 public:
  Stair() : MapThing(FrameOrder::STAIR, TouchOrder::STAIR) {}
};
