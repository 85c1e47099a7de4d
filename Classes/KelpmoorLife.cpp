#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "challenge/ChallengeManager.h"
#include "common/Popup.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/system/Clock.h"
#include "engine/system/Http.h"
#include "engine/system/Log.h"
#include "engine/system/Scheduler.h"
#include "foodStore/FoodStoreManager.h"
#include "franchise/FrManager.h"
#include "network/QtHttpQueue.h"
#include "network/Request.h"
#include "shop/MyShop.h"
#include "shop/Notices.h"
#include "shop/Restaurant.h"
#include "title/Title.h"
#include "tutorial/CafeTutorialManager.h"
#include "tutorial/TutorialManager.h"
#include "user/SaveReason.h"
#include "user/UserInfo.h"
#include "user/UserManager.h"

using engine::host;
using engine::trace;

namespace {

// Seconds away after which the game starts again at the title and reloads its state.
constexpr double OLDEST_AD = 1800;
constexpr double AWAY_LIMIT = 60;
constexpr double AWAY_LIMIT_AD = 120;       // an ad was on screen or had just been closed
constexpr double AWAY_LIMIT_SIGN_IN = 300;  // a purchase or a sign-in was in progress

}  // namespace

Request* Kelpmoor::reportEarnings(SaveReason reason) {
  if (!myShop || QtHttpQueue::getInstance()->isReportRefused()) return nullptr;
  Request* report = userManager->userInfo->getEarnGold() < 1 ? nullptr : userManager->updateShop(reason);
  // Somebody may still be furnishing.
  Restaurant& restaurant = *myShop->restaurant;
  if (restaurant.decoChanged || restaurant.storageChanged) {
    report = userManager->updateDeco(1);
    restaurant.decoChanged = restaurant.storageChanged = false;
  }
  return report;
}

void Kelpmoor::Exit() {
  reportEarnings(SaveReason::EXIT);
  host().end();
}

void Kelpmoor::leaveGame() {
  m_bExit = true;
  if (Request* report = reportEarnings(SaveReason::EXIT)) {
    askServer(report, this, &Kelpmoor::onLastReportAnswered);
  } else {
    Exit();
  }
}

void Kelpmoor::onLastReportAnswered(const Request&) {
  Exit();
}

void Kelpmoor::restartGame(float) {
  trace("yoskakelpmoor2: restartGame starts.");
  reportEarnings(SaveReason::PAUSE);
  m_bLock = false;
  removePopup();
  clearStacks();
  host().http().reset();
  QtHttpQueue::getInstance()->Init();
  // What is on the screen isn't what the server knows any more.
  showSpinner(front(), true);
  host().scheduler().cancelAll();
  host().scheduler().after(0.5F, engine::Callback<float>(this, &Kelpmoor::startTitle));
  trace("yoskakelpmoor2: restartGame ends.");
}

void Kelpmoor::startTitle(float) {
  trace("yoskakelpmoor2: startTitle starts.");
  m_popupHandler = nullptr;
  m_heldHandler = nullptr;
  m_bExit = m_bFlag = m_bVisiting = m_bPurchasing = m_bPhotoAlbum = false;
  m_bAppleLogin = m_bGoogleLogin = m_bFacebookLogin = m_bKakaoLogin = false;
  cafeManager->Init();
  frManager->Init();
  challengeManager->Init();
  notices->clear();
  // The player may have come further on another device.
  tutorialManager->endTutorial();
  cafeTutorialManager->endTutorial();
  showSpinner(nullptr, false);
  // A visit lies over the own restaurant.
  if (friendShop) host().popScene();
  host().runScene(Title::scene());
  trace("yoskakelpmoor2: startTitle ends.");
}

void Kelpmoor::onPause() {
  trace("yoskakelpmoor2: onPause(). called. m_bExit:%d", m_bExit);
  const bool isQuiet = myShop && !m_bExit && !isSpinnerEnabled();
  if (Request* report = reportEarnings(SaveReason::PAUSE)) {
    m_bLock = true;
    askServer(report, this, &Kelpmoor::onUpdateShopCompleted, Wait::UNNOTICED);
  }
  // An error waits for the player, however long that takes.
  if (m_bExit) return;
  if (isQuiet && foodStoreManager->hasUnsentPurchases())
    askServer(foodStoreManager->updateFoodStore(0), this, &Kelpmoor::onUpdateFoodStoreCompleted,
              Wait::UNNOTICED);
  for (const auto& popup : m_popups)
    if (isQuiet && popup) popup->gamePauses();
  m_pauseTime = host().clock().now() - host().stillFor();
  m_pauseElapsed = qtUtil->getElapsedTime() - host().stillFor() * 1000;
  m_bPaused = true;
  trace("yoskakelpmoor2: onPause(). ends.");
}

void Kelpmoor::onUpdateShopCompleted(const Request& answered) {
  // Whatever the outcome: a save that failed must not keep the next one from being sent.
  m_bLock = false;
  trace("yoskakelpmoor2: Kelpmoor::onUpdateShopCompleted. result:%d", answered.isGranted());
  // What was earned went with the request; the player has to know, and to start again from the server's
  // state.
  if (!answered.isGranted() && myShop) myShop->showErrorLater(answered);
}

void Kelpmoor::onUpdateFoodStoreCompleted(const Request& answered) {
  if (!answered.isGranted() && myShop) myShop->showErrorLater(answered);
}

bool Kelpmoor::wasAwayTooLong() {
  const double wall = host().clock().now() - m_pauseTime;
  const double elapsed = (qtUtil->getElapsedTime() - m_pauseElapsed) / 1000;
  const auto longerThan = [&](double limit) { return wall > limit || elapsed > limit; };

  if (!longerThan(AWAY_LIMIT)) return false;
  if (m_bAdShowing || m_bAdDismissed) {
    m_bAdDismissed = false;
    return myShop && longerThan(AWAY_LIMIT_AD);
  }
  if (m_bPurchasing || m_bFacebookLogin || m_bKakaoLogin || m_bAppleLogin || m_bGoogleLogin) {
    return longerThan(AWAY_LIMIT_SIGN_IN);
  }
  return true;
}

void Kelpmoor::onResume() {
  trace("yoskakelpmoor2: onResume(). starts.");
  if (!m_bPaused) return;
  m_bPaused = false;
  refreshVideoAd(OLDEST_AD, "onResume()");
  if (wasAwayTooLong()) {
    if (!m_bAdLoaded && !m_bAdLoading) {
      m_retryCnt = 0;
      loadVideoAd();
    }
    // It forgets what waits for its turn, and of what the pause has saved only the first may be answered.
    m_bExit = true;
    showSpinner(front(), true);
    QtHttpQueue::getInstance()->whenIdle({this, &Kelpmoor::restartGame});
  }
  trace("yoskakelpmoor2: onResume(). ends.");
}
