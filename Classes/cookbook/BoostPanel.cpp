/*
 * Shows either the offer of a boost or the time that is left of it. update asks the stove in every
 * frame but redraws only when the second changes, and a click opens the popup that sells the
 * boost.
 */
#include "cookbook/BoostPanel.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "cookbook/BoostPopup.h"
#include "rules/Cooking.h"
#include "tutorial/TutorialManager.h"

bool BoostPanel::init(Stove* stove) {
  Layer::init();
  m_stove = stove;
  m_kept = m_stove.object();
  if (!readBelow(this, "ccb/cooking/cookbook_boost.ccbi",
                 engine::Bindings().selector("boostClicked", this, &BoostPanel::boostClicked)))
    return false;
  // m_secondsLeft starts at -1, so this draws even when no boost is running.
  update(0);
  startUpdate();
  return true;
}

void BoostPanel::update(float) {
  const int left = m_stove->getBoostSecondsLeft();
  if (std::exchange(m_secondsLeft, left) == left) return;
  node("layerBoostCash")->setVisible(left == 0);
  node("layerBoostTimer")->setVisible(left > 0);
  if (left == 0) return;
  // The share that has passed: with a quarter of the time left it is 0.75.
  const float past = 1 - static_cast<float>(left) / rules::BOOST_SECONDS;
  m_kelpmoor->qtGraphics->drawTimer(sprite("sprBoostGauge"), past, m_kelpmoor->qtUtil->getRemainTime(left),
                                    node("layerBoostTimerNumber"));
}

void BoostPanel::boostClicked() {
  if (m_kelpmoor->tutorialManager->refuses()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<BoostPopup>(m_stove);
}
