#pragma once

#include <initializer_list>

#include "engine/node/Node.h"

// The lottery machine wears a star for each level but the first, bronze, silver or gold: shows the right one
// of the three.
inline void showMachineStar(int level, std::initializer_list<engine::Node*> stars) {
  int ofLevel = 0;
  for (engine::Node* star : stars) {
    ++ofLevel;
    if (star) star->setVisible(level == ofLevel);
  }
}
