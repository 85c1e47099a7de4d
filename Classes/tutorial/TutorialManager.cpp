#include "tutorial/TutorialManager.h"

#include "common/Questions.h"
#include "common/Text.h"
#include "network/RequestFields.h"

bool TutorialManager::isRunning() const {
  return step >= 0 && step <= LAST_STEP;
}

bool TutorialManager::checkTutorial(int which) const {
  return isRunning() && step == which;
}

bool TutorialManager::checkTutorial() const {
  if (isRunning()) tell(tr("먼저 튜토리얼을 끝내야 합니다.", "You need to finish the tutorial."));
  return isRunning();
}

void TutorialManager::endFurnishing() {
  if ((checkTutorial(6) && tutorialOvenPlaced) || (checkTutorial(7) && tutorialFloorAccPlaced)) ++step;
  tutorialOvenPlaced = tutorialFloorAccPlaced = false;
}

Request* TutorialManager::tutorialComplete(int next) {
  return sendSigned(919, RequestFields().user().add("tutorial", next));
}
