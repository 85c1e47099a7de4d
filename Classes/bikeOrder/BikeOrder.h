#pragma once

#include "shop/MapThing.h"
#include "user/Upgradable.h"

class FoodInfo;

// The delivery bike of the first floor.
class BikeOrder : public MapThing, public Upgradable {
 public:
  BikeOrder() : MapThing(FrameOrder::BIKE, TouchOrder::BIKE) {}

  // Portions of the dish that the order asks for; there are no orders yet.
  int checkFood(const FoodInfo* /*food*/) const { return 0; }
};
