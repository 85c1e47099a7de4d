#include <algorithm>
#include <iterator>
#include <vector>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "effect/LevelUp.h"
#include "effect/NumberInfo.h"
#include "shop/CatalogueRecords.h"
#include "shop/MyShop.h"
#include "shop/Notices.h"
#include "shop/StatusBar.h"
#include "user/UserManager.h"

namespace {

// Amounts that show one after the other are so many frames apart.
constexpr int NEXT_NUMBER = 20;

}  // namespace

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
  Notices& notices = *m_kelpmoor->notices;
  const bool isHigher = m_kelpmoor->userManager->addExpAndCheckLevleUp(amount) > 0;
  if (isHigher && !notices.has(Notice::LEVEL_UP)) {
    notices.add(Notice::LEVEL_UP, [] {
      MyShop* shop = m_kelpmoor->myShop;
      shop->addChild(engine::create<LevelUp>(0), Z_POPUP);
      shop->statusBar->drawMissionCnt();
      shop->getNewCnt();
    });
  }
  if (statusBar) statusBar->levelChanged();
}

void MyShop::addSpecialPoint(int amount) {
  if (getFloor() == 0) m_kelpmoor->userManager->userInfo->addSpecialPoint(amount);
  if (statusBar) statusBar->reputationChanged();
}

void MyShop::counterChanged(rules::Good good) {
  const auto hop = [&](rules::Good counted, int& frames) {
    if (good == counted) frames = StatusBar::HOP;
  };
  hop(rules::GOLD, bounce.gold);
  hop(rules::VIRORU, bounce.cash);
  hop(rules::DIAMOND, bounce.diamond);
  hop(rules::LOTTERY_TICKET, bounce.gacha);
  hop(rules::GIFT_CARD, bounce.giftCard);
}

void MyShop::showDelivery(const ItemInfo& place, int portions, int exp, int bonusExpPercent) {
  const int bonus = exp * bonusExpPercent / 100;
  const engine::Vec2 tile = getTileXY(place.tileX, place.tileY);
  const int x = static_cast<int>(tile.x) + TILE_WIDTH;
  const int y = static_cast<int>(tile.y) + TILE_HEIGHT + place.floor * FLOOR_HEIGHT;
  if (engine::Node* picture = place.shownPicture()) m_kelpmoor->qtGraphics->setTwinkle(100, 100, picture);
  NumberInfo::show(this, {.x = x, .y = y, .good = rules::PORTION, .amount = portions});
  if (exp < 1) return;
  NumberInfo::show(this, {.x = x, .y = y, .good = rules::EXP, .amount = exp, .delay = NEXT_NUMBER});
  if (bonus > 0) {
    NumberInfo::show(this, {.x = x,
                            .y = y - 20,
                            .good = rules::EXP,
                            .amount = bonus,
                            .isSpecial = true,
                            .delay = 2 * NEXT_NUMBER});
  }
  addGoldList({.x = x, .y = y, .good = rules::EXP, .amount = exp + bonus});
}

void MyShop::showUpgrade(const UpgradeInfo* before, const UpgradeInfo* now, int news, int level, int delay) {
  m_kelpmoor->qtUtil->playEffect("twinkle");
  if (now) {
    const engine::Vec2 center = getCenter();
    addGoldList({.x = static_cast<int>(center.x),
                 .y = static_cast<int>(center.y),
                 .good = rules::EXP,
                 .amount = now->exp,
                 .z = Z_POPUP});
    NumberInfo::show(this, rules::EXP, now->exp, delay);
    NumberInfo::show(this, rules::REPUTATION, now->sp - (before ? before->sp : 0), delay + NEXT_NUMBER);
  }
  calculateSpecialPoint();
  addText(news, level + 1);
  // Some missions ask for it.
  if (statusBar) statusBar->drawMissionCnt();
}
