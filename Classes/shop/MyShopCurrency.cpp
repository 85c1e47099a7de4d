#include <algorithm>
#include <iterator>
#include <vector>

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "effect/NumberInfo.h"
#include "shop/CatalogueRecords.h"
#include "shop/MyShop.h"
#include "user/UserManager.h"

namespace {

constexpr int BOUNCE = 2;  // frames

// Amounts that show one after the other are so many frames apart.
constexpr int NEXT_NUMBER = 20;

}  // namespace

bool MyShop::spendGold(int amount) {
  UserManager& user = *m_kelpmoor->userManager;
  if (user.userInfo->getGold() < amount) return false;
  user.minusGold(amount);
  bounce.gold = BOUNCE;
  return true;
}

bool MyShop::spendCash(int amount) {
  UserManager& user = *m_kelpmoor->userManager;
  if (user.userInfo->getCash() < amount) return false;
  user.minusCash(amount);
  bounce.cash = BOUNCE;
  return true;
}

bool MyShop::spendDiamond(int amount) {
  UserManager& user = *m_kelpmoor->userManager;
  if (user.userInfo->getDiamond() < amount) return false;
  user.minusDiamond(amount);
  bounce.diamond = BOUNCE;
  return true;
}

bool MyShop::spendGacha(int amount) {
  UserManager& user = *m_kelpmoor->userManager;
  if (amount < 0 || user.userInfo->gacha < amount) return false;
  user.addGacha(-amount);
  bounce.gacha = BOUNCE;
  return true;
}

bool MyShop::spendGiftCard(int amount) {
  UserManager& user = *m_kelpmoor->userManager;
  if (amount < 0 || user.userInfo->giftCard < amount) return false;
  user.addGiftCard(-amount);
  bounce.giftCard = BOUNCE;
  return true;
}

int MyShop::getRandomCoupon() {
  constexpr int complete = 10;
  UserInfo& user = *m_kelpmoor->userManager->userInfo;
  if (user.checkCouponLock()) return 0;
  std::vector<int> lines;
  for (int line = 0; line < std::min<int>(std::ssize(ovenList), RECIPE_LINES); ++line) {
    if (user.getCouponCnt(line) < complete) lines.push_back(line + 1);
  }
  if (lines.empty()) return 0;
  user.lockCoupon(true);
  return lines[QtUtil::MakeRand(0, static_cast<int>(lines.size()) - 1)];
}

void MyShop::addExp(int amount) {
  if (amount <= 0) return;
  if (m_kelpmoor->userManager->addExpAndCheckLevleUp(amount) > 0) m_levelUpPending = true;
  m_redraw.level = BOUNCE;
}

void MyShop::addSpecialPoint(int amount) {
  if (getFloor() == 0) m_kelpmoor->userManager->userInfo->addSpecialPoint(amount);
  m_redraw.sp = BOUNCE;
}

void MyShop::showDelivery(const ItemInfo& place, int portions, int exp, int bonusExpPercent) {
  const int bonus = exp * bonusExpPercent / 100;
  const engine::Vec2 tile = getTileXY(place.tileX, place.tileY);
  const int x = static_cast<int>(tile.x) + TILE_WIDTH;
  const int y = static_cast<int>(tile.y) + TILE_HEIGHT + place.floor * FLOOR_HEIGHT;
  if (engine::Node* picture = place.shownPicture()) m_kelpmoor->qtGraphics->setTwinkle(100, 100, picture);
  NumberInfo::show(this, {.x = x, .y = y, .kind = NUMBER_PORTIONS, .amount = portions});
  if (exp < 1) return;
  NumberInfo::show(this, {.x = x, .y = y, .kind = NUMBER_EXP, .amount = exp, .delay = NEXT_NUMBER});
  if (bonus > 0) {
    NumberInfo::show(
        this, {.x = x, .y = y - 20, .kind = NUMBER_BONUS_EXP, .amount = bonus, .delay = 2 * NEXT_NUMBER});
  }
  addGoldList({.x = x, .y = y, .kind = NUMBER_EXP, .amount = exp + bonus});
}

void MyShop::showUpgrade(const UpgradeInfo* before, const UpgradeInfo* now, int news, int level, int delay) {
  m_kelpmoor->qtUtil->playEffect("twinkle");
  if (now) {
    const engine::Vec2 center = getCenter();
    addGoldList({.x = static_cast<int>(center.x),
                 .y = static_cast<int>(center.y),
                 .kind = NUMBER_EXP,
                 .amount = now->exp,
                 .z = Z_POPUP});
    NumberInfo::show(this, NUMBER_EXP, now->exp, delay);
    NumberInfo::show(this, NUMBER_SP, now->sp - (before ? before->sp : 0), delay + NEXT_NUMBER);
  }
  calculateSpecialPoint();
  addText(news, level + 1);
  // Some missions ask for it.
  drawMissionCnt();
}
