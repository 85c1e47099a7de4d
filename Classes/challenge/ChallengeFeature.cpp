#include "Kelpmoor.h"
#include "challenge/Challenge.h"
#include "challenge/ChallengeHelp.h"
#include "challenge/ChallengeManager.h"
#include "engine/Host.h"
#include "engine/system/Scheduler.h"
#include "network/Request.h"
#include "shop/Feature.h"
#include "shop/Notices.h"
#include "shop/StatusBar.h"
#include "user/UserManager.h"

namespace {

ChallengeManager& season() {
  return *m_kelpmoor->challengeManager;
}

double now() {
  return m_kelpmoor->userManager->getServerTimeSecs();
}

void drawBadge() {
  if (const StatusBar* bar = statusBar())
    bar->drawBadge("layerChallengeNumber", "sprChallengeNumber",
                   season().checkReward() + season().getCompleteCnt());
}

// The window; between two seasons there is only the time until the next one.
class Opening : public engine::Object {
 public:
  void open() {
    drawBadge();
    // It has ended while the game was open.
    if (m_wasRunning && season().challengeId < 1) season().awaitSeason();
    if (season().challengeId < 1) {
      openPopup<ChallengeHelp>();
    } else {
      openPopup<Challenge>();
    }
  }

 private:
  const bool m_wasRunning = season().challengeId >= 1;
};

void challengeClicked() {
  auto* opening = engine::make<Opening>();
  if (now() <= season().eTime) return opening->open();
  askServer(season().getChallengeList(), opening, &Opening::open);
}

}  // namespace

const Feature& challengeFeature() {
  static constexpr MenuButton buttons[] = {{"challengeClicked", challengeClicked}};
  static constexpr Feature feature{.buttons = buttons,
                                   .drawBadge = drawBadge,
                                   .ask = [] { return season().getChallengeList(); },
                                   .begin = [] { season().awaitSeason(); }};
  return feature;
}

// --- The next season ---

void ChallengeManager::awaitSeason() {
  constexpr int afterItsStart = 5;
  const int left = static_cast<int>(sTime - now());
  if (challengeId < 1 && left >= 1)
    engine::host().scheduler().after(static_cast<float>(left + afterItsStart),
                                     {this, &ChallengeManager::checkChallengeList});
}

void ChallengeManager::checkChallengeList(float) {
  askServer(getChallengeList(), this, &ChallengeManager::checkChallengeListCompleted, Wait::UNNOTICED);
}

void ChallengeManager::checkChallengeListCompleted() {
  constexpr float later = 10;
  if (challengeId < 1)
    return engine::host().scheduler().after(later, {this, &ChallengeManager::checkChallengeList});
  drawBadge();
  m_kelpmoor->notices->add(Notice::SEASON_OPENS, [] { openPopup<ChallengeHelp>(); });
}
