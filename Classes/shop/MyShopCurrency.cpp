/*
 * Brings gains in experience, reputation and currency to the status bar. Experience is booked with
 * the user manager first, and its answer decides whether tellLevel announces a new level. Currency
 * changes only start a hop here, by setting the frames it lasts.
 */
#include <algorithm>
#include <iterator>
#include <vector>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "effect/LevelUp.h"
#include "effect/NumberInfo.h"
#include "event/EventManager2.h"
#include "event/Today.h"
#include "shop/CatalogueRecords.h"
#include "shop/MyShop.h"
#include "shop/Notices.h"
#include "shop/Restaurant.h"
#include "shop/StatusBar.h"
#include "user/UserManager.h"

namespace {

// Amounts that show one after the other are so many frames apart.
constexpr int NEXT_NUMBER = 20;

}  // namespace

void MyShop::addExp(int amount) {
  if (amount > 0) tellLevel(m_kelpmoor->userManager->addExpAndCheckLevleUp(amount) > 0);
}

void MyShop::tellLevel(bool isNew) {
  Notices& notices = *m_kelpmoor->notices;
  // A second level gained while the notice still waits adds no second popup.
  if (isNew && !notices.has(Notice::LEVEL_UP)) {
    // The notice looks the shop up when it runs instead of keeping a pointer to this one.
    notices.add(Notice::LEVEL_UP, [] {
      MyShop* shop = m_kelpmoor->myShop;
      shop->addChild(engine::create<LevelUp>(0), Z_POPUP);
      shop->statusBar->drawCnt();
      m_kelpmoor->eventManager2->today->countAgain();
    });
  }
  // Needed without a new level too, since the experience has changed.
  if (statusBar) statusBar->levelChanged();
}

void MyShop::addSpecialPoint(int amount) {
  restaurant->specialPoint(restaurant->shownFloor) += amount;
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

void MyShop::showUpgrade(const UpgradeInfo* before, const UpgradeInfo* now, MapNews news, int level,
                         int delay) {
  m_kelpmoor->qtUtil->playEffect("twinkle");
  if (now) {
    const engine::Vec2 center = getCenter();
    addGoldList({.x = static_cast<int>(center.x),
                 .y = static_cast<int>(center.y),
                 .good = rules::EXP,
                 .amount = now->exp,
                 .z = Z_POPUP});
    NumberInfo::show(this, rules::EXP, now->exp, delay);
    // Only the gain in reputation is shown: from 30 to 50 gives 20, and without an earlier level
    // all 50. With a delay of 10 it comes at frame 30, after the experience.
    NumberInfo::show(this, rules::REPUTATION, now->sp - (before ? before->sp : 0), delay + NEXT_NUMBER);
  }
  // Levels count from 0 here and from 1 in the text, so 0 is told as 1.
  addText(news, level + 1);
  // Some missions ask for it.
  if (statusBar) statusBar->drawCnt();
}
