#pragma once

#include "tutorial/TutorialSteps.h"

// The second floor's tutorial: ingredients, the pantry, the first dessert.
class CafeTutorialManager : public TutorialSteps {
 public:
  enum Step { BUY_INGREDIENTS, SEE_PANTRY, BAKE };

  CafeTutorialManager();
  const CharacterInfo* teacher() const override;

 protected:
  void prepareStep() override;
  HandPlace placeOnMap() const override;
};
