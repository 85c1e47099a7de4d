#pragma once

#include "engine/base/Object.h"

// The second floor's tutorial, a step at a time: ingredients, the pantry, the first dessert.
class CafeTutorialManager : public engine::Object {
 public:
  static constexpr int LAST_STEP = 3;

  int step = -1;  // none runs

  // Whether the tutorial runs and stands at that step.
  bool checkTutorial(int which) const { return step >= 0 && step == which; }
  bool isTutorialCompleted() const { return step < 0 || step > LAST_STEP; }
};
