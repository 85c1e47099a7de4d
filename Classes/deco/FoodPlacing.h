#pragma once

#include "engine/base/Object.h"
#include "engine/input/Touch.h"

// The player chooses where a dish goes. While one of these is the main scene's `foodPlacing`, it hears of
// every touch on the map first.
class FoodPlacing : public engine::Object {
 public:
  enum Phase { BEGAN = 0, MOVED = 1, ENDED = 2 };

  // Answers whether the touch is used up. The map pans with the others.
  virtual bool handleTouchEvent(const engine::Touch& touch, Phase phase) = 0;
  virtual void process() {}
};
