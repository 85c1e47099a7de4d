#pragma once

#include "engine/base/Geometry.h"

namespace engine {

// One finger on the screen.
struct Touch {
  // Of those that nothing holds the first one is 0, a further one takes the lowest free number.
  int id = 0;
  Vec2 position;
  Vec2 previous;
  Vec2 start;
};

enum class Touches {
  None,
  Single,  // each touch by itself: claimed or declined when it begins
  All,     // all touches that no swallowing node holds, after all other listeners
};

// How a node takes part in touches.
struct TouchRules {
  Touches mode = Touches::None;
  bool swallows = false;  // a claimed touch reaches nothing behind
  // Lower hears first. It only decides among nodes that no swallowing layer separates; beyond that the front
  // wins.
  int priority = 0;
  // Also hears touches that nodes below it have claimed: a list scrolls although the finger is on a row's
  // button.
  bool besideChildren = false;
  // Comes and goes over a screen, as the busy sign does: who taps there means the screen.
  bool isPassing = false;
};

// A finger that rests still wanders. Within this distance of its start a touch is a tap, beyond it a drag.
inline constexpr float TAP_RADIUS = 6;

// The back key's code, on the phone and here.
inline constexpr int KEY_BACK = 6;

}  // namespace engine
