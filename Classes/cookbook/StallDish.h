#pragma once

#include "cookbook/Cooking.h"

// A dish that is sold from where it was cooked, portion by portion.
class StallDish : public Cooking {
 public:
  int touch = 0;  // portions sold

  int getUnsold() const { return quantity - touch; }
};
