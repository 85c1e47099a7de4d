#pragma once

#include "deco/DecoWindow.h"

// The side dishes that the player owns: they go on the plate, are combined, or are sold.
class FoodDecoStorage : public DecoWindow {
 public:
  bool init();
};
