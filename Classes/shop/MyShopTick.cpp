#include <utility>

#include "Kelpmoor.h"
#include "common/Popup.h"
#include "deco/FloorAcc.h"
#include "effect/SocialLevelUp.h"
#include "event/EventManager2.h"
#include "event/Today.h"
#include "franchise/FrManager.h"
#include "network/Request.h"
#include "shop/Feature.h"
#include "shop/MyShop.h"
#include "shop/Notices.h"
#include "shop/Restaurant.h"
#include "shop/StatusBar.h"
#include "tutorial/TutorialManager.h"
#include "user/UserInfo.h"

// The main loop of the game: one call is one tick, 20 times a second.
void MyShop::update(float) {
  if (!std::exchange(m_firstTickDone, true)) {
    for (const Feature* feature : features())
      if (feature->begin) feature->begin();
  }
  if (m_kelpmoor->m_bExit) return;
  showLateError();
  checkTomorrow();
  if (restaurant->isFrozen()) {
    processFrozen();
  } else {
    processWorld();
  }
  m_kelpmoor->processPopups();
  if (Mode* going = restaurant->mode()) going->process();
  if (statusBar) statusBar->drawChangedCounters();
  followWindow();
}

void MyShop::showErrorLater(const Request& failed) {
  m_lateError = [code = failed.result(), message = failed.message()] {
    m_kelpmoor->showError(m_kelpmoor->front(), POPUP_CONFIRM, message, code);
  };
}

void MyShop::showLateError() {
  if (!m_lateError || m_kelpmoor->isBlackObject() || m_kelpmoor->isSpinnerEnabled()) return;
  std::exchange(m_lateError, nullptr)();
}

void MyShop::checkTomorrow() {
  m_kelpmoor->eventManager2->today->process();
}

void MyShop::processWorld() {
  processShop();
  Shop* above = cafe();
  if (above) above->processShop();
  if (m_kelpmoor->tutorialManager->isTutorialCompleted() && !restaurant->isInGradeTest()) {
    processTreasure();
    if (above) above->processTreasure();
  }
  drawNeeds();
  m_kelpmoor->notices->process(getFloor());
  m_kelpmoor->frManager->checkUpdate();
  m_kelpmoor->frManager->followWar();
}

// Missing chairs and room in the food storage. Reputation, staff, whales and donations change them, and more
// than that, so they are looked at once a second.
void MyShop::drawNeeds() {
  constexpr int second = 20;
  if (restaurant->mode() || ++m_ticks % second != 0) return;
  const Shop& floor = *restaurant->shown();
  floor.checkChairs(false);
  if (floor.foodStorage) floor.foodStorage->setStorageBalloon();
}

// Where a popup tells of it, there is nothing else to see.
void MyShop::showSocialLevelup() {
  if (!SocialLevelUp::comesWith(player().socialLevel)) Shop::showSocialLevelup();
  if (statusBar) statusBar->drawCnt();
  m_kelpmoor->eventManager2->today->countAgain();
}
