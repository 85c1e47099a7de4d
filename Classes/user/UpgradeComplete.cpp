/*
 * Compares what the popup last drew with the upgradable thing once a frame, and redraws or closes
 * on a difference. The level, running state, seconds and price are kept as shown, and the
 * comparison and the click handlers work from these copies. read must succeed first, since the
 * drawing needs both the layout's nodes and the thing. drawState then picks the part to show and
 * hands over to the offer, the timer and the subclass.
 */
#include "user/UpgradeComplete.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "shop/CatalogueRecords.h"
#include "user/UserInfo.h"

namespace {

// Where the layout shows each currency.
constexpr struct {
  rules::Good currency;
  const char* icon;
} PRICES[] = {{rules::GOLD, "sprGold"}, {rules::VIRORU, "sprCash2"}, {rules::DIAMOND, "sprDiamond"}};

}  // namespace

bool UpgradeComplete::read(std::string_view layout, Upgradable* thing, engine::Bindings bindings) {
  if (!thing || !Popup::read(layout, bindings.selector("goldClicked", this, &UpgradeComplete::goldClicked)
                                         .selector("cashClicked", this, &UpgradeComplete::cashClicked)
                                         .selector("bookClicked", this, &UpgradeComplete::bookClicked)
                                         .selector("confirmClicked", this, &UpgradeComplete::closeClicked)))
    return false;
  m_thing = thing;
  drawState();
  return true;
}

// The order matters: a thing that is gone is ruled out before its fields are read, and the end of
// the work is looked for before its start. A changed level counts as the end even if nothing ran,
// as with an upgrade that takes no time.
void UpgradeComplete::process() {
  if (!m_thing) {
    closeClicked();
  } else if (m_thing->upgradeLevel != m_level || (m_isRunning && !m_thing->upgrading)) {
    workEnded();
  } else if (m_thing->upgrading && !m_isRunning) {
    drawState();
  } else if (m_isRunning && m_thing->getRemainingTime() != m_seconds) {
    drawTimer();
  }
}

// The thing can vanish between the drawing and the click, and then the click does nothing.
void UpgradeComplete::finish(const rules::Amount& price) {
  if (m_thing) m_thing->finishUpgrade(price);
}

// --- Looks ---

void UpgradeComplete::drawState() {
  // Taken first, because drawTimer, drawSp and process all go by it.
  m_level = m_thing->upgradeLevel;
  // Also while the server is told that the time is up.
  m_isRunning = m_thing->upgradeEndTime > 0;
  const bool isHighest = !m_thing->getLevelInfo(m_level + 1);
  node("layerFinish")->setVisible(m_isRunning);
  node("layerGold")->setVisible(!m_isRunning && !isHighest);
  node("layerConfirm")->setVisible(!m_isRunning && isHighest);
  node("sprTime")->setVisible(!isHighest);
  if (!m_isRunning) drawOffer();
  // Skipped above the last level, where there is no next level whose time could be read. It
  // follows the line that shows sprTime, as it may hide it again.
  if (!isHighest) drawTimer();
  drawUpgrade();
}

// Parts that it also takes have a place of their own.
void UpgradeComplete::drawOffer() {
  // All are hidden first, so a currency from an earlier drawing doesn't linger. A price of 5000
  // gold and two kinds of parts leaves just sprGold visible.
  for (const auto& [currency, icon] : PRICES) node(icon)->setVisible(false);
  for (const rules::Amount& amount : m_thing->getUpgradePrice()) {
    for (const auto& [currency, icon] : PRICES) {
      if (amount.good != currency) continue;
      node(icon)->setVisible(true);
      drawPrice(icon, amount.count, NumberType::LARGE_WHITE);
    }
  }
}

void UpgradeComplete::drawSp() const {
  constexpr int y = 218;
  const UpgradeInfo* now = m_thing->getLevelInfo(m_level);
  const UpgradeInfo* next = m_thing->getLevelInfo(m_level + 1);
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* numbers = node("layerNumber");
  numbers->removeAllChildren();
  int x = 243;
  if (now && next)
    x += graphics.drawNumber(NumberType::WHITE, engine::Align::Left, x, y,
                             QtUtil::getDecimalFormat(now->sp) + "+", numbers);
  // With 120 now and 150 next it reads "120+" and then 30, placed after the width that the first
  // drawing returned. Without a next level, the present one must have its info.
  graphics.drawNumber(NumberType::YELLOW, engine::Align::Left, x, y,
                      next ? next->sp - (now ? now->sp : 0) : now->sp, numbers);
  node("sprExp")->setVisible(next);
  if (next) graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 429, y, next->exp, numbers);
}

// How long it takes, or still takes.
void UpgradeComplete::drawTimer() {
  constexpr int timeX = 645;
  constexpr int timeY = 218;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  // The level's time is in minutes: 90 becomes 5400 seconds.
  m_seconds =
      m_isRunning ? m_thing->getRemainingTime() : m_thing->getLevelInfo(m_level + 1)->upgradeTime * 60;
  node("layerTime")->removeAllChildren();
  // What has no timer is reached at once.
  node("sprTime")->setVisible(m_isRunning || m_seconds > 0);
  if (node("sprTime")->isVisible())
    graphics.drawNumber(NumberType::WHITE, engine::Align::Left, timeX, timeY,
                        m_kelpmoor->qtUtil->getRemainTime(m_seconds), node("layerTime"));
  if (m_isRunning) drawCash(m_thing->getFinishPrice());
}

// What it costs not to wait.
void UpgradeComplete::drawCash(int price) {
  constexpr int cashX = 370;
  constexpr int bookX = 710;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  // Kept because cashClicked pays with it: the player is charged the number on the screen.
  m_price = price;
  engine::Node* numbers = node("layerFinishNumber");
  numbers->removeAllChildren();
  graphics.drawNumber(NumberType::LARGE_WHITE, cashX, m_price, numbers, {}, sprite("sprCash"));
  graphics.drawNumber(NumberType::LARGE_WHITE, bookX, 1, numbers, {}, sprite("sprBook"));
  button("btnBook")->setEnabled(player().book > 0);
}
