#pragma once

#include "cookbook/Cooking.h"

// A dish that is sold from where it was cooked, portion by portion.
class StallDish : public Cooking {
 public:
  int touch = 0;  // portions sold
  int getTouch() const { return touch; }
  void setTouch(int portions) { touch = portions; }
  void addTouch(int portions) { touch += portions; }

  int getUnsold() const { return quantity - touch; }
};
