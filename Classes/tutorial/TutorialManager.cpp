#include "tutorial/TutorialManager.h"

bool TutorialManager::isRunning() const {
  return step >= 0 && step <= LAST_STEP;
}

bool TutorialManager::checkTutorial(int which) const {
  return isRunning() && step == which;
}
