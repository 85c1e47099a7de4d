#pragma once

#include "tutorial/TutorialSteps.h"

// The second floor's tutorial: ingredients, the pantry, the first dessert.
class CafeTutorialManager : public TutorialSteps {
 public:
  CafeTutorialManager();
  const CharacterInfo* teacher() const override;

 protected:
  void prepareStep() override;
  HandPlace placeOnMap() override;
};
