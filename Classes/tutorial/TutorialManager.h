#pragma once

#include "engine/base/Object.h"

// The first floor's tutorial.
class TutorialManager : public engine::Object {
 public:
  // Whether the tutorial runs and stands at that step.
  bool checkTutorial(int step) const;
  bool isRunning() const;
  int step = -1;
};
