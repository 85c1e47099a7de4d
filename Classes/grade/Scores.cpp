/*
 * Finds a floor's best scores, in the cafe for floor 1 and otherwise in the player's record, as
 * references that callers also write through.
 */
#include "grade/Scores.h"

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "user/UserInfo.h"

Scores scoresOf(int floor) {
  if (floor == 1) {
    CafeManager& cafe = *m_kelpmoor->cafeManager;
    return {cafe.bestScore, cafe.bestScoreThisWeek};
  }
  return {player().bestScore, player().bestScoreThisWeek};
}
