#pragma once

#include <algorithm>

#include "Classes/rules/Delivery.h"

// What comes out of the lottery machine at a level that counts from 0. The last one brings more diamonds and
// is like the one before otherwise.
namespace rules {

constexpr int lotteryTier(int level) {
  return std::min(level, 2);
}

// Of a hundred draws. The rest is gold and plain side dishes.
struct LotteryOdds {
  int recipePiece, viroru, bestSideDish, goodSideDish;
  int boatPart, dronePart, diamond;
};
constexpr LotteryOdds lotteryOdds(int level) {
  const int tier = lotteryTier(level);
  const int more = tier + 1;
  return {.recipePiece = more,
          .viroru = more,
          .bestSideDish = more,
          .goodSideDish = 7 * more,
          .boatPart = tier,
          .dronePart = tier,
          .diamond = std::max(level - 1, 0)};
}
// Each of the cafe's two kinds of parts, for players who have all recipe pieces.
inline constexpr int CAFE_PART_ODDS = 2;

// --- How much

// The viroru are worth so many times the least at best.
constexpr int lotteryLuck(int level) {
  return 2 * lotteryTier(level) + 6;
}
constexpr int mostLotteryViroru(int level) {
  return viroruOfLuck(lotteryLuck(level));
}
inline constexpr int LOTTERY_GOLD = 1000;  // so many times this
constexpr int mostLotteryGold(int level) {
  return (lotteryTier(level) + 3) * LOTTERY_GOLD;
}

}  // namespace rules
