#pragma once

#include "network/QtHttpClient.h"

class Shop;

// The second floor's tutorial, a step at a time: ingredients, the pantry, the first dessert.
class CafeTutorialManager : public QtHttpClient {
 public:
  static constexpr int LAST_STEP = 3;

  int step = -1;  // none runs

  // Whether the tutorial runs and stands at that step.
  bool checkTutorial(int which) const { return step >= 0 && step == which; }
  bool isTutorialCompleted() const { return step < 0 || step > LAST_STEP; }

  // Tells the server which step comes next, for one that no other request tells.
  Request* tutorialComplete(int next);
  // The player has come up: the hand shows where the step goes on.
  void pointUpstairs(const Shop& cafe) const;
};
