#pragma once

#include "common/QtLayer.h"

class OvenDeco;

// What cooks in an oven, in a bubble beside it. It can't be opened yet.
class CookingInfoPopup : public QtLayer {
 public:
  bool init(OvenDeco* /*oven*/) { return false; }
  void process() {}
};
