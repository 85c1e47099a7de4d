#pragma once

#include "deco/DecoWindow.h"

// What side dishes can be had: a tap puts one on the plate.
class FoodDecoShop : public DecoWindow {
 public:
  bool init();
};
