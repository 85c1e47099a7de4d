/*
 * Stands a cashier behind their counter and lets them react to paying guests, blocked ways and
 * clicks. Guests drive much of it from outside: they count themselves in and out, set the status,
 * and call setCalc, playCalc and playEffect in that order while they pay. The no-way sign is made
 * when first needed and shown again on later calls.
 */
#include "character/cashier/CashierInfo.h"

#include "Kelpmoor.h"
#include "character/cashier/UpgradeCashier.h"
#include "common/Option.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/CashierDeco.h"
#include "shop/Restaurant.h"
#include "social/FriendActs.h"
#include "social/FriendShop.h"
#include "tutorial/TutorialManager.h"

CashierInfo::~CashierInfo() {
  // The sign is held weakly here, so dropping the pointer alone would not take it off its parent.
  if (m_noWay) m_noWay->removeFromParent();
}

void CashierInfo::drawCashier() {
  if (!counter) return;
  makeFigures();
  standOn(counter->getCashierPos(), counter->direction);
  showFigure(!isSeenFromBehind());
  play(shownFigure(), "stand");
}

void CashierInfo::process() {
  if (isFloorShown()) processTraining();
  if (m_noWay) m_noWay->process();
}

void CashierInfo::setNoWay() {
  if (!shop->restaurant->isOwn) return;
  if (!m_noWay) m_noWay = NoWay::over(*shop, {this, &CashierInfo::tellNoWay});
  // Without a figure there is no position yet for the sign to follow.
  if (!m_noWay || !front.node) return;
  m_noWay->follow(front.node->position());
  m_noWay->show();
}

void CashierInfo::tellNoWay() {
  if (!isFloorShown()) return;
  tell(tr("손님이 지나갈 길이 없어요!\n길 좀 만들어주세요.",
          "There is no way for the customers!\nPlease clear the path."));
}

void CashierInfo::setCalc() {
  playOnce("calc", "stand");
}

void CashierInfo::playCalc() const {
  playOnMap(id == 0 ? "calculating02" : "calculating03");
}

void CashierInfo::playEffect() const {
  if (m_kelpmoor->option->soundCashier == 0) return;
  if (gender == MALE) {
    playOnMap("guest_m_thankyou");
  } else {
    playOnMap(id == 0 ? "guest_w_thankyou1" : "guest_w_thankyou2");
  }
}

void CashierInfo::showCharacterInfo(bool show) {
  if (show) playEffect();
  CharacterInfo::showCharacterInfo(show);
}

void CashierInfo::characterClicked() {
  if (!shop->restaurant->isOwn) {
    // The tip goes first: the character's info opens only when takeTip answers false.
    if (!m_kelpmoor->friendShop->acts->takeTip(this)) showCharacterInfo(true);
  } else {
    playEffect();
    if (!m_kelpmoor->tutorialManager->checkTutorial()) openPopup<UpgradeCashier>(this);
  }
}
