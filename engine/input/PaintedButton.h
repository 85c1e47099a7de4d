#pragma once

#include "engine/input/Button.h"

namespace engine {

// A button that a finger only hits where it is painted, for a balloon among other things: what shows beside
// its tail can be pressed, too.
class PaintedButton : public Button {
 public:
  bool wouldClaim(Vec2 screen) const override;
  bool touchBegan(const Touch& touch) override {
    return wouldClaim(touch.position) && Button::touchBegan(touch);
  }
};

}  // namespace engine
