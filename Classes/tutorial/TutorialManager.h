#pragma once

#include "network/QtHttpClient.h"

// The first floor's tutorial, a step at a time.
class TutorialManager : public QtHttpClient {
 public:
  static constexpr int LAST_STEP = 11;

  bool isRunning() const;
  // Whether the tutorial runs and stands at that step.
  bool checkTutorial(int which) const;
  // Says that a running tutorial has to be finished first; answers whether one runs.
  bool checkTutorial() const;

  // Tells the server which step comes next, for one that no other request tells.
  Request* tutorialComplete(int next);

  int step = -1;  // above LAST_STEP: finished
  // The player has furnished the restaurant; where that was the step's task, the next one begins.
  void endFurnishing();

  // What steps 6 and 7 ask for stands in the restaurant.
  bool tutorialOvenPlaced = false;
  bool tutorialFloorAccPlaced = false;
  bool isTaskPlaced() const { return tutorialOvenPlaced || tutorialFloorAccPlaced; }
};
