#pragma once

#include "engine/node/Scene.h"
#include "user/Upgradable.h"

class FoodInfo;

// The dock, and the boat that visits it.
class BoatOrder : public engine::Layer, public Upgradable {
 public:
  // Portions of the dish that the order asks for; there are no orders yet.
  int checkFood(const FoodInfo* /*food*/) const { return 0; }
};
