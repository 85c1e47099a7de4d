#pragma once

#include "common/QtLayer.h"

// The finger that shows a new player where to tap.
class TutorialPointer : public QtLayer {
 public:
  void showPointer(engine::Node* layer, float x, float y, int kind);
};
