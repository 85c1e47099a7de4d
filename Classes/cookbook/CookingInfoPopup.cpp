/*
 * Picks one of two layouts when the bubble opens, by whether the dish is ready, and hands each tap
 * on to the class that does the work: carrying, the video offer or the cook book. The tutorial
 * narrows this: while it teaches carrying, the menu button does nothing.
 */
#include "cookbook/CookingInfoPopup.h"

#include "Kelpmoor.h"
#include "bridge/MobileAd.h"
#include "cookbook/CookBook.h"
#include "cookbook/CookingVideo.h"
#include "cookbook/FoodMove.h"
#include "deco/OvenDeco.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tutorial/TutorialManager.h"
#include "user/UserInfo.h"

bool CookingInfoPopup::init(OvenDeco* oven) {
  m_oven = oven;
  if (!choose(oven)) return false;
  const char* face = isReady() ? "ccb/effect/smallInfoPopup.ccbi" : "ccb/effect/smallInfoPopup3.ccbi";
  if (!readBubble(face, buttons().selector("adClicked", this, &CookingInfoPopup::adClicked), *oven))
    return false;
  if (!isReady()) {
    node("layerAd")->setVisible(MobileAd::isThere());
    CookingVideo::drawCount(node("layerAdNumber"));
    button("btnAd")->setEnabled(player().checkFreeCookingFinish());
  }
  oven->getFoodInfo(0)->drawSmallFood(-100, 6, node("layerItem"), true);
  drawFace(oven->getFoodInfo(0)->getPrice());
  process();
  return true;
}

HandPlace CookingInfoPopup::taught() {
  // During the carrying lesson the hand points at the left button only once the dish is ready;
  // until then it points nowhere.
  if (isTaught()) return isReady() ? button("btnLeft") : nullptr;
  return CookBook::isTaughtAt(*m_oven) ? button("btnMenu") : nullptr;
}

bool CookingInfoPopup::isTaught() const {
  const TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  // The lesson concerns the oven with itemId 0 alone, so bubbles of other ovens keep their menu
  // button during it.
  return m_oven->itemId == 0 &&
         (tutorial.checkTutorial(rules::FILL_TABLE) || tutorial.checkTutorial(rules::FILL_STORAGE));
}

void CookingInfoPopup::readyClicked() {
  m_oven->getShop()->restaurant->enter<FoodMove>(m_oven, false);
  close();
}

void CookingInfoPopup::adClicked() {
  CookingVideo::offer(m_oven, m_oven->getCookingInfo(0));
}

void CookingInfoPopup::menuClicked() {
  if (!isTaught()) CookBook::open(m_oven);
}

void CookingInfoPopup::rightClicked() {
  if (!isTaught() || !m_kelpmoor->tutorialManager->refuses()) StoveBubble::rightClicked();
}
