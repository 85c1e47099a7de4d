#pragma once

#include "engine/base/Object.h"

// The second floor's tutorial.
class CafeTutorialManager : public engine::Object {
 public:
  // Whether the tutorial runs and stands at that step.
  bool checkTutorial(int /*which*/) const { return false; }
};
