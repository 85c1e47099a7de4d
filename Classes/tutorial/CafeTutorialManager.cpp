#include "tutorial/CafeTutorialManager.h"

#include "Kelpmoor.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "network/RequestFields.h"
#include "shop/Shop.h"
#include "tutorial/TutorialPointer.h"

Request* CafeTutorialManager::tutorialComplete(int next) {
  return sendSigned(917, RequestFields().user().add("tutorial", next));
}

void CafeTutorialManager::pointUpstairs(const Shop& cafe) const {
  if (checkTutorial(1) && cafe.pantry)
    m_kelpmoor->tutorialPointer()->showPointer(cafe.pantry->shownPicture(), 100, 80);
  if (checkTutorial(2) && !cafe.ovenList.empty()) cafe.ovenList.front()->setTutorialPointer();
}
