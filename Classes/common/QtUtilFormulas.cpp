/*
 * Works out prices, rewards, guest numbers and quantities. The prices of waiting and the basic
 * guest count come from the rules namespace, the rest is computed here. The guest counts build on
 * one another: getOrgGuestCnt gives the basis, getGuestCnt adds the bonus and getOfflineGuestCnt
 * halves the sum.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/system/Random.h"
#include "foodBank/FoodBank.h"
#include "rules/GradeTest.h"
#include "rules/Waiting.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserInfo.h"

namespace {

// How likely each reward of premium currency is, from 1 to 10.
constexpr std::array REWARD_WEIGHTS{24, 22, 20, 18, 16, 14, 12, 10, 8, 6};

// Percentages for an ingredient with a cooked dish: row r holds the 8 values from position r on.
constexpr std::array INGREDIENT_CHANCES{198, 196, 192, 188, 184, 176, 164, 152, 140, 128, 116, 104, 92};

}  // namespace

// Both ends can come up: for 3 and 5 the remainder is 0 to 2. An empty or reversed range gives
// min, which also keeps the divisor above 0.
int QtUtil::MakeRand(int min, int max) {
  if (max <= min) return min;
  return min + static_cast<int>(engine::host().random().next() % (static_cast<long>(max) - min + 1));
}

int QtUtil::getRandomCash() const {
  // Each ten levels open one more reward: level 25 draws from the first 3, and from level 90 on
  // all 10 are open.
  return getRandomCash(player().level / 10 + 1);
}

int QtUtil::getRandomCash(int rewards) {
  const auto end = REWARD_WEIGHTS.begin() + std::clamp<int>(rewards, 0, REWARD_WEIGHTS.size());
  const int total = std::accumulate(REWARD_WEIGHTS.begin(), end, 0);
  // Without any reward the total is 0 and could not divide the draw.
  if (total <= 1) return 1;
  int draw = engine::host().random().next() % total;
  int reward = 1;
  // Walks through the weights until the draw falls inside one. With 3 rewards the total is 66; a
  // draw of 30 passes 24, leaves 6 and gives reward 2. The draw is below the total, so the walk
  // ends within the open rewards.
  for (auto weight = REWARD_WEIGHTS.begin(); draw >= *weight; ++weight, ++reward) draw -= *weight;
  return reward;
}

int QtUtil::getInstantCash(long seconds) {
  return static_cast<int>(rules::priceOfWaiting(seconds));
}

int QtUtil::getBoostDiamond(long seconds) {
  return rules::priceOfBooster(seconds);
}

int QtUtil::getOrgGuestCnt(int specialPoint) {
  return rules::guestsFor(specialPoint);
}

int QtUtil::getSpecialPoint(int guests) {
  // Multiplied as double, since the product outgrows int from 14655 guests on. 20 guests give
  // 4000.
  return static_cast<int>(static_cast<double>(guests) * guests * 10);
}

int QtUtil::getFoodCnt(int row, int column, int count) {
  // Row 1, column 2 reads 188, so 10 dishes give 18. A sum of row and column above 12 makes at()
  // throw.
  return count * INGREDIENT_CHANCES.at(row + column) / 100;
}

int QtUtil::getCookingExp(int count) {
  // One point for each 4 begun up to 100, then one for each 20 begun: 5 gives 2, 100 gives 25, 101
  // gives 26 and 121 gives 27.
  return count <= 100 ? (count + 3) / 4 : (count - 81) / 20 + 25;
}

engine::Vec2 QtUtil::getRotatedVertex(double degrees, double x, double y, double centerX, double centerY) {
  // In single precision, as the plates' boundaries were measured with it.
  constexpr double radians = 0.017453279F;
  // The formula below turns counterclockwise where y points up, so the angle is taken from the
  // full circle.
  const double angle = (360 - degrees) * radians;
  const double dx = x - centerX;
  const double dy = y - centerY;
  // trunc cuts toward zero on both sides: 9.9 becomes 9 and -9.9 becomes -9.
  return {static_cast<float>(std::trunc(std::cos(angle) * dx - std::sin(angle) * dy + centerX)),
          static_cast<float>(std::trunc(std::sin(angle) * dx + std::cos(angle) * dy + centerY))};
}

int QtUtil::getGuestCnt(int specialPoint) const {
  return getOrgGuestCnt(specialPoint) + bonusGuests();
}

int QtUtil::getOfflineGuestCnt() const {
  // The bonus is halved too, and an odd guest is dropped: 11 gives 5.
  return getGuestCnt(player().specialPoint) / 2;
}

int QtUtil::bonusGuests() const {
  const Shop* shop = m_kelpmoor->getShop();
  const auto* bank = shop ? shop->thing<FoodBank>() : nullptr;
  if (!bank || bank->upgradeLevel == 0) return 0;
  // The level is that of the shop's owner, who need not be the player. Level 0 already counts as
  // 1.
  return std::min(shop->restaurant->owner->foodBankLevel + 1, rules::MOST_BONUS_GUESTS);
}
