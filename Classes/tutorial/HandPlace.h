#pragma once

#include "engine/node/Node.h"

// Where the tutorial's hand points: into the middle of a button, or to a point of something else. Nowhere by
// default.
struct HandPlace {
  HandPlace() = default;
  HandPlace(engine::Node* button);
  // Below its place it doesn't hide what stands above.
  HandPlace(engine::Node* thing, engine::Vec2 point, bool isBelow = false)
      : on(thing), at(point), fromBelow(isBelow) {}

  engine::Weak<engine::Node> on;
  engine::Vec2 at;
  bool fromBelow = false;
};
