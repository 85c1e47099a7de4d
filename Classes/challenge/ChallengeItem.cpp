/*
 * Draws a mission's card, which has two faces: a countdown until the mission's sTime, then a gauge
 * with the progress and the claim button. drawState picks the face and remembers the seconds it
 * shows, and process calls it again while that countdown moves. A claim goes to the server first;
 * onClaimCompleted then enters it in the manager and has the window refresh.
 */
#include "challenge/ChallengeItem.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "challenge/Challenge.h"
#include "challenge/ChallengeManager.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "effect/NumberInfo.h"
#include "network/Request.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

bool ChallengeItem::init(Challenge* screen, ChallengeItemInfo* mission) {
  m_mission = mission;
  if (!read(screen, "ccb/challenge/challenge_item2.ccbi",
            engine::Bindings().selector("claimClicked", this, &ChallengeItem::claimClicked)))
    return false;
  label("labelTitle")->setText(mission->getType());
  label("labelDescription")->setText(mission->getDescription());
  label("labelPoint")->setText(tr("챌린지 포인트: {}", "Challenge Point: {}", itoa(mission->point)));
  m_kelpmoor->qtGraphics->setSprite(sprite("sprMission"), mission->getPicture());
  drawState();
  return true;
}

int ChallengeItem::secondsLeft() const {
  const double left = m_mission->sTime - m_kelpmoor->userManager->getServerTimeSecs();
  // The sign is tested before the cast, which cuts toward zero: 0.4 seconds left gives 0 and still
  // waits, but -0.4 would give 0 as well and hide that the mission has begun.
  return left < 0 ? -1 : static_cast<int>(left);
}

void ChallengeItem::process() {
  // The step from 0 to -1 is a change, too, and turns the card to its progress. From then on
  // nothing is done here, and new progress shows through drawState.
  if (m_secondsLeft >= 0 && m_secondsLeft != secondsLeft()) drawState();
}

void ChallengeItem::drawState() {
  // Stored first, because drawTimer prints this value and process compares with it.
  m_secondsLeft = secondsLeft();
  const bool hasBegun = m_secondsLeft < 0;
  node("layerMission")->setVisible(hasBegun);
  node("layerTimer")->setVisible(!hasBegun);
  hasBegun ? drawInfo() : drawTimer();
}

void ChallengeItem::drawTimer() const {
  label("labelTimer")
      ->setText(
          tr("{} 후에\n활성화됩니다.", "Active in {}", m_kelpmoor->qtUtil->getRemainTime5(m_secondsLeft)));
}

void ChallengeItem::drawInfo() const {
  const int count = m_mission->myCnt;
  // 3 of 4 fills the gauge to 0.75. A target of 0 counts as full instead of dividing by zero, and
  // the clamp below keeps a count beyond the target from overfilling it.
  const float share = m_mission->cnt > 0 ? static_cast<float>(count) / static_cast<float>(m_mission->cnt) : 1;
  m_kelpmoor->qtGraphics->drawTimer(sprite("sprCntGauge"), std::clamp(share, 0.0F, 1.0F),
                                    itoa(count) + "/" + itoa(m_mission->cnt), node("layerCnt"));
  node("sprCompleted")->setVisible(m_mission->reward == 1);
  node("layerClaim")->setVisible(m_mission->isClaimable());
}

void ChallengeItem::claimClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askServer(m_kelpmoor->challengeManager->challengeItemReward(m_mission->id), this,
            &ChallengeItem::onClaimCompleted);
}

void ChallengeItem::onClaimCompleted() {
  m_kelpmoor->qtUtil->playEffect("gift_open");
  // Comes before the refresh, which reads the new points and the claimed mark from the manager.
  m_kelpmoor->challengeManager->claim(*m_mission);
  count(Action::EARN_SEASON_POINTS, {.amount = m_mission->point});
  NumberInfo::show(ownFloor(), rules::SEASON_POINT, m_mission->point);
  // The window is held weakly and may have been closed while the server was answering; the claim
  // is entered all the same.
  if (m_screen) m_screen->refresh();
}
