/*
 * Counts down to the season's start, then to its end, and leaves the line blank after both.
 * process writes the text anew from the server's time, and init calls it once so that the label is
 * right from the start.
 */
#include "challenge/ChallengeHelp.h"

#include "Kelpmoor.h"
#include "challenge/ChallengeManager.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "user/UserManager.h"

bool ChallengeHelp::init() {
  if (!read("ccb/challenge/challenge_help.ccbi",
            engine::Bindings().selector("infoClicked", this, &ChallengeHelp::infoClicked)))
    return false;
  process();
  return true;
}

void ChallengeHelp::process() {
  const ChallengeManager& season = *m_kelpmoor->challengeManager;
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  // At 100, with a season from 160 to 400, wait is 60 and the start is shown; at 200 wait is -40
  // and rest 200, so the end is shown. Fractions are cut, so the text already changes within the
  // last second.
  const int wait = static_cast<int>(season.sTime - now);
  const int rest = static_cast<int>(season.eTime - now);
  const auto left = [](int seconds) { return m_kelpmoor->qtUtil->getRemainTime5(seconds); };
  label("labelDesc2")
      ->setText(wait > 0   ? tr("시즌 챌린지 시작: {}", "Season Challenge Starts: {}", left(wait))
                : rest > 0 ? tr("시즌 챌린지 종료: {}", "Season Challenge Ends: {}", left(rest))
                           : "");  // until the server tells of the next one
}

void ChallengeHelp::infoClicked() {
  m_kelpmoor->qtUtil->openChallengeHelp();
}
