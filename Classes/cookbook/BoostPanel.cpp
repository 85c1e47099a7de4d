#include "cookbook/BoostPanel.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "deco/OvenDeco.h"
#include "rules/Cooking.h"
#include "tutorial/TutorialManager.h"
#include "user/UpgradeManager.h"
#include "user/UserManager.h"

bool BoostPanel::init(OvenDeco* oven) {
  Layer::init();
  m_oven = oven;
  if (!readBelow(this, "ccb/cooking/cookbook_boost.ccbi",
                 engine::Bindings().selector("boostClicked", this, &BoostPanel::boostClicked)))
    return false;
  update(0);
  startUpdate();
  return true;
}

void BoostPanel::update(float) {
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  const int left = std::max(0, static_cast<int>(m_oven->chef->boostEndTime - now));
  if (std::exchange(m_secondsLeft, left) == left) return;
  node("layerBoostCash")->setVisible(left == 0);
  node("layerBoostTimer")->setVisible(left > 0);
  if (left == 0) return;
  const float past = 1 - static_cast<float>(left) / rules::BOOST_SECONDS;
  m_kelpmoor->qtGraphics->drawTimer(sprite("sprBoostGauge"), past, m_kelpmoor->qtUtil->getRemainTime(left),
                                    node("layerBoostTimerNumber"));
}

void BoostPanel::boostClicked() {
  if (m_kelpmoor->tutorialManager->isRunning()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<BoostPopup>(this);
}

Request* BoostPanel::boost(int cash, int coupon, int diamond) {
  return engine::make<UpgradeManager>()->boost(m_oven->itemId, m_oven->chef->getName(), cash, coupon, diamond,
                                               m_oven->floor);
}

void BoostPanel::onBoostCompleted() {
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  ChefInfo& chef = *m_oven->chef;
  chef.boosted = true;
  chef.boostStartTime = now;
  chef.boostEndTime = now + rules::BOOST_SECONDS;
  for (const auto& cooking : m_oven->cookings) {
    if (cooking->status == CookingInfo::COOKING)
      cooking->endTime = rules::endOfWork(now, static_cast<int>(cooking->endTime - now), chef.boostEndTime);
  }
}
