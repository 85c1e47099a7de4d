/*
 * Works out from an achievement's own fields what its screens show.
 */
#include "achievement/AchievementInfo.h"

#include <algorithm>

#include "Kelpmoor.h"

const std::string& AchievementInfo::getTitle() const {
  return m_kelpmoor->isKorean() ? title : title2;
}

// Looks from the highest star down. With requirements 10, 50, 100 and 500, a count of 120 stops at
// 100 and gives 3; a count of 5 gives 0.
int AchievementInfo::getReachedStar() const {
  const auto highest =
      std::find_if(requirement.rbegin(), requirement.rend(), [this](int needed) { return cnt >= needed; });
  return static_cast<int>(requirement.rend() - highest);
}

bool AchievementInfo::paysDiamonds() const {
  return rules::currencyOfStar(no, floor, star + 1) == rules::DIAMOND;
}
