#include "Kelpmoor.h"
#include "challenge/Challenge.h"
#include "challenge/ChallengeHelp.h"
#include "challenge/ChallengeManager.h"
#include "network/Request.h"
#include "shop/Feature.h"
#include "shop/StatusBar.h"
#include "user/UserManager.h"

namespace {

ChallengeManager& season() {
  return *m_kelpmoor->challengeManager;
}

double now() {
  return m_kelpmoor->userManager->getServerTimeSecs();
}

// What waits for the player. Nobody comes to it any more when the season has ended.
void drawBadge() {
  const int waiting = now() <= season().eTime ? season().checkReward() + season().getCompleteCnt() : 0;
  if (const StatusBar* bar = statusBar())
    bar->drawBadge("layerChallengeNumber", "sprChallengeNumber", waiting);
}

// The window; between two seasons there is only the time until the next one.
class Opening : public engine::Object {
 public:
  void open() {
    drawBadge();
    if (season().challengeId < 1) {
      openPopup<ChallengeHelp>();
    } else {
      openPopup<Challenge>();
    }
  }
};

void challengeClicked() {
  auto* opening = engine::make<Opening>();
  if (now() <= season().eTime) return opening->open();
  askServer(season().getChallengeList(), opening, &Opening::open, Wait::ASKING);
}

}  // namespace

const Feature& challengeFeature() {
  static constexpr MenuButton buttons[] = {{"challengeClicked", challengeClicked}};
  static constexpr Feature feature{
      .buttons = buttons, .drawBadge = drawBadge, .ask = [] { return season().getChallengeList(); }};
  return feature;
}
