#pragma once

#include "engine/node/Scene.h"
#include "user/Upgradable.h"

class FoodInfo;

// The delivery bike of the first floor.
class BikeOrder : public engine::Layer, public Upgradable {
 public:
  // Portions of the dish that the order asks for; there are no orders yet.
  int checkFood(const FoodInfo* /*food*/) const { return 0; }
};
