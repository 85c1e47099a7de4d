#pragma once

#include "shop/MapThing.h"
#include "user/Upgradable.h"

class FoodInfo;

// The dock, and the boat that visits it.
class BoatOrder : public MapThing, public Upgradable {
 public:
  BoatOrder() : MapThing(FrameOrder::BOAT, TouchOrder::BOAT) {}

  // 1 or 2 while parts are collected for the boat.
  int getStage() const { return upgradeLevel == 1 || upgradeLevel == 2 ? upgradeLevel : 0; }
  bool isFinished() const { return upgradeLevel > 2; }
  // Portions of the dish that the order asks for; there are no orders yet.
  int checkFood(const FoodInfo* /*food*/) const { return 0; }
};
