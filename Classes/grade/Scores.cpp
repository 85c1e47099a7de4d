#include "grade/Scores.h"

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "user/UserManager.h"

Scores scoresOf(int floor) {
  if (floor == 1) {
    CafeManager& cafe = *m_kelpmoor->cafeManager;
    return {cafe.bestScore, cafe.bestScoreThisWeek};
  }
  UserInfo& player = *m_kelpmoor->userManager->userInfo;
  return {player.bestScore, player.bestScoreThisWeek};
}
