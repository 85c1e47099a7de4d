#pragma once

#include "shop/MapThing.h"
#include "user/Upgradable.h"

// The delivery drone and its pad.
class Drone : public MapThing, public Upgradable {
 public:
  Drone() : MapThing(FrameOrder::DRONE, TouchOrder::DRONE) {}
  void drawUpgradeIcon() {}
};
