/*
 * Decides what the lottery machine gives. drawLottery() makes one Drawing for the whole press, and
 * each draw picks a number that is looked up in a table of ranges built from the level's odds.
 * Drawing remembers which prizes have come, so a later number in the same range moves on to
 * another prize. Numbers that lead to nothing usable end in plainPrize(), so a press brings as
 * many prizes as draws were asked for.
 */
#include "gacha/LotteryDraw.h"

#include <array>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "parts/PartDraw.h"
#include "rules/Lottery.h"
#include "rules/SideDishes.h"
#include "shop/ShopInfoManager.h"

namespace {

// The values index m_hasCome, and PRIZES gives its size, so it has to stay last.
enum Prize {
  DRONE_PART,
  BOAT_PART,
  RECIPE_PIECE,
  VIRORU,
  BEST_SIDE_DISH,
  GOOD_SIDE_DISH,
  DIAMOND,
  STORE_PART,
  PANTRY_PART,
  PRIZES
};

// A random plain one, raised by so many grades.
Reward sideDish(int grade) {
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  FoodDecoItemInfo* dish = catalogue.getRandomFoodDecoInfo();
  // Each step follows the dish's link to the next grade. If the chain ends too early, dish becomes
  // null and the result holds no dish.
  for (; dish && grade > 0; --grade)
    dish = catalogue.getFoodDecoInfoById(dish->category, dish->subCategory, dish->next);
  return dish ? Reward{.good = rules::SIDE_DISH, .sideDish = dish} : Reward{};
}

class Drawing {
 public:
  Drawing(int level, bool isSingle, bool withCafeParts)
      : m_level(level), m_isSingle(isSingle), m_withCafeParts(withCafeParts) {}

  // One of a hundred numbers decides. Those of a prize that has come already go to the next one in its row;
  // what the player can't use becomes a plain prize.
  Reward draw() {
    const int number = QtUtil::MakeRand(0, 99);
    const rules::LotteryOdds odds = rules::lotteryOdds(m_level);
    const int viroru = odds.recipePiece + odds.viroru;
    const int best = viroru + odds.bestSideDish;
    // Without cafe parts the last two ranges are empty, as with 96 to 96, and can't match.
    const int cafe = m_withCafeParts ? rules::CAFE_PART_ODDS : 0;
    // The first matching row wins, so the order matters. The rows from RECIPE_PIECE to
    // GOOD_SIDE_DISH all begin at 0 and each reaches further than the one before by its own odds.
    // With odds of, say, 5 for a piece and 10 for viroru, the number 3 gives a piece; when it
    // falls again in the same press, it gives viroru.
    const struct {
      Prize prize;
      int first, end;
    } numbers[] = {
        {DRONE_PART, 70, 70 + odds.dronePart},  //
        {BOAT_PART, 50, 50 + odds.boatPart},    //
        {RECIPE_PIECE, 0, odds.recipePiece},    //
        {VIRORU, 0, viroru},                    //
        {BEST_SIDE_DISH, 0, best},              //
        {GOOD_SIDE_DISH, 0, best + odds.goodSideDish},
        {DIAMOND, 30, 30 + odds.diamond},
        {STORE_PART, 96, 96 + cafe},
        {PANTRY_PART, 98, 98 + cafe},
    };
    for (const auto& [prize, first, end] : numbers) {
      if (number < first || number >= end || m_hasCome[prize]) continue;
      const Reward reward = make(prize);
      // This leaves the table instead of trying the next row, so a prize that isn't available
      // doesn't raise the odds of the others. It isn't marked as come either.
      if (reward.good == rules::NOTHING) break;
      m_hasCome[prize] = prize != GOOD_SIDE_DISH;
      return reward;
    }
    return plainPrize();
  }

 private:
  Reward make(Prize prize) const {
    switch (prize) {
      case DRONE_PART:
        return {.good = drawPart(rules::DRONE_PART)};
      case BOAT_PART:
        return {.good = drawPart(rules::BOAT_PART)};
      case RECIPE_PIECE:
        return {.good = drawPart(rules::RECIPE_PIECE)};
      case VIRORU:
        return {.good = rules::VIRORU,
                .count = rules::viroruOfLuck(QtUtil::getRandomCash(rules::lotteryLuck(m_level)))};
      case BEST_SIDE_DISH:
        return sideDish(rules::BEST_SIDE_DISH);
      case GOOD_SIDE_DISH:
        return sideDish(rules::BEST_SIDE_DISH - 1);
      case DIAMOND:
        return {.good = rules::DIAMOND};
      case STORE_PART:
        return cafePart(rules::STORE_PART, rules::PANTRY_PART);
      default:
        return cafePart(rules::PANTRY_PART, rules::STORE_PART);
    }
  }

  // A single draw may bring the other kind, if none of this one is missing.
  Reward cafePart(rules::Good part, rules::Good other) const {
    const rules::Good drawn = drawPart(part);
    // In a press of ten the swap is left out, because draw() marks the kind it asked for, not the
    // one it got; the other kind could then come twice.
    return {.good = drawn == rules::NOTHING && m_isSingle ? drawPart(other) : drawn};
  }

  Reward plainPrize() const {
    // Half of the time a plain side dish is tried, and gold steps in if none is found.
    const Reward dish = QtUtil::MakeRand(0, 1) != 0 ? sideDish(0) : Reward{};
    if (dish.sideDish) return dish;
    // Gold comes in whole multiples of LOTTERY_GOLD. If the most were 500 and the unit 100, the
    // count would be 1 to 5 times 100.
    const int most = rules::mostLotteryGold(m_level) / rules::LOTTERY_GOLD;
    return {.good = rules::GOLD, .count = QtUtil::MakeRand(1, most) * rules::LOTTERY_GOLD};
  }

  int m_level;
  bool m_isSingle, m_withCafeParts;
  std::array<bool, PRIZES> m_hasCome{};
};

}  // namespace

std::vector<Reward> drawLottery(int machineLevel, int draws, bool withCafeParts) {
  // One object must serve all the draws: a new one for each would forget what has already come.
  Drawing drawing(machineLevel, draws == 1, withCafeParts);
  std::vector<Reward> prizes;
  for (int i = 0; i < draws; ++i) prizes.push_back(drawing.draw());
  return prizes;
}

bool isSpecial(const Reward& prize) {
  // A side dish is judged by its grade alone; of the other goods all but gold are special.
  return prize.sideDish ? prize.sideDish->grade == rules::BEST_SIDE_DISH : prize.good != rules::GOLD;
}
