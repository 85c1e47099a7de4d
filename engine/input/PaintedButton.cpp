/*
 * Lets a press count only where the button covers the point and is painted there.
 */
#include "engine/input/PaintedButton.h"

#include "engine/node/Painted.h"

namespace engine {

bool PaintedButton::wouldClaim(Vec2 screen) const {
  return covers(screen) && isPaintedAt(*this, screen);
}

}  // namespace engine
