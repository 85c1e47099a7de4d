#pragma once

#include "cookbook/Cooking.h"

// A dish that the truck cooks, or sells portion by portion.
class TruckCookingInfo : public Cooking {
 public:
  int touch = 0;  // portions sold

  int getUnsold() const { return quantity - touch; }
};
