#pragma once

#include "Classes/rules/Goods.h"

// What goals ask for and pay, beside their data files.
namespace rules {

// --- Achievements

inline constexpr int ACHIEVEMENT_STARS = 4;
inline constexpr int CLUB_SALES_ACHIEVEMENT = 32;

// The last star pays diamonds, and so do all of the second floor and of the club's sales missions.
constexpr Good currencyOfStar(int achievement, int floor, int star) {
  const bool isRare = star == ACHIEVEMENT_STARS || achievement == CLUB_SALES_ACHIEVEMENT || floor == 1;
  return isRare ? DIAMOND : VIRORU;
}

}  // namespace rules
