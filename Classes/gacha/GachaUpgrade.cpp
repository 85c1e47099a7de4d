/*
 * Shows what the lottery machine's next level would change and starts the upgrade for gold.
 * drawUpgrade() notes the level it draws in m_level, and the labels, odds and gains are all worked
 * out from that. workEnded() later compares the same number with the machine's level to tell a
 * finished upgrade from one still waiting for the server. At the highest level there is no next
 * row, so the window shows the present values without gains.
 */
#include "gacha/GachaUpgrade.h"

#include "Kelpmoor.h"
#include "boatOrder/BoatOrder.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "drone/Drone.h"
#include "gacha/Gacha.h"
#include "gacha/MachineStar.h"
#include "rules/Lottery.h"
#include "shop/CatalogueRecords.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/SaveReason.h"

namespace {

template <class Vehicle>
bool runs() {
  return ownFloor()->thing<Vehicle>()->upgradeLevel > 0;
}

}  // namespace

bool GachaUpgrade::init(Gacha* window) {
  // The window must exist here, since its machine is read at once. Later uses check the weak
  // reference, as the window may be gone by then.
  m_window = window;
  return read("ccb/gacha/gacha_upgrade2.ccbi", window->machine());
}

void GachaUpgrade::drawUpgrade() {
  m_level = thing()->upgradeLevel;
  m_isTimeUp = false;
  // The level counts from zero: at m_level 0 the player has level 1 and is offered level 2.
  const int next = m_level + 2;  // as players count
  label("labelTitle")
      ->setText(!thing()->getLevelInfo(m_level + 1)
                    ? tr("뽑기 머신 업그레이드 완료!", "Lottery Machine Upgrade Completed!")
                : isRunning()
                    ? tr("뽑기 머신 {}레벨로 업그레이드중", "Lottery Machine Upgrading to level {}", next)
                    : tr("{}레벨로 업그레이드 하시겠어요?", "Lottery Machine Upgrade to level {}?", next));
  // The labels have to be settled before drawOdds(), which skips those that are hidden. The number
  // layer is emptied in between because both drawOdds() and drawGains() add to it.
  drawLabels();
  node("layerNumber")->removeAllChildren();
  drawOdds();
  drawGains();
}

void GachaUpgrade::drawLabels() {
  // Title and star show the level to come, or the present one when there is none above it.
  const int shown = thing()->getLevelInfo(m_level + 1) ? m_level + 1 : m_level;
  label("labelLevel")->setText(tr("레벨 {}", "Level {}", shown + 1));
  showMachineStar(shown, {node("sprItem2"), node("sprItem3"), node("sprItem4")});

  if (m_window && m_window->hasCafeParts())
    label("labelRecipePiece")->setText(tr("2층 부품", "Dessert Cafe Parts"));
  const bool hasBoat = runs<BoatOrder>();
  const bool hasDrone = runs<Drone>();
  label("labelBoat")
      ->setText(hasBoat && hasDrone ? tr("보트 / 드론 부품", "boat / drone parts")
                : hasBoat           ? tr("보트 부품", "boat parts")
                                    : tr("드론 부품", "drone parts"));
  // Boat and drone share one label, which is hidden while the player has neither of them running.
  node("labelBoat")->setVisible(hasBoat || hasDrone);
  // Diamonds are listed by the present level, not the next, so at level 0 their odds aren't drawn.
  node("labelDiamond")->setVisible(m_level >= 1);
}

// Under each label how many draws of a hundred bring it, and how many more they will be.
void GachaUpgrade::drawOdds() const {
  constexpr int belowLabel = 38;
  const bool hasNext = thing()->getLevelInfo(m_level + 1);
  const rules::LotteryOdds now = rules::lotteryOdds(m_level);
  // Without a next level both sets of odds are the same, which leaves out all the yellow numbers.
  const rules::LotteryOdds next = rules::lotteryOdds(hasNext ? m_level + 1 : m_level);
  const auto draw = [&](const char* name, int odds, int nextOdds) {
    const engine::Node* title = node(name);
    if (!title->isVisible()) return;
    const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
    const int x = static_cast<int>(title->x()) + 24;
    const int y = static_cast<int>(title->y()) - belowLabel;
    graphics.drawNumber(NumberType::WHITE, engine::Align::Right, x, y, std::to_string(odds) + "%",
                        node("layerNumber"));
    // Only a rise is shown. For example, odds of 10 now and 12 next give "10%" and "+2%", while
    // equal odds give just the first number.
    if (nextOdds > odds)
      graphics.drawNumber(NumberType::YELLOW, engine::Align::Left, x + 12, y,
                          "+" + std::to_string(nextOdds - odds) + "%", node("layerNumber"));
  };
  if (m_window && m_window->hasCafeParts()) {
    // The cafe's parts take the place of the recipe pieces. Their odds don't depend on the level,
    // so the same value is passed twice and no gain appears.
    draw("labelRecipePiece", rules::CAFE_PART_ODDS, rules::CAFE_PART_ODDS);
  } else {
    draw("labelRecipePiece", now.recipePiece, next.recipePiece);
  }
  draw("labelViroru", now.viroru, next.viroru);
  draw("labelBoat", now.boatPart, next.boatPart);
  draw("labelHigh", now.bestSideDish, next.bestSideDish);
  draw("labelGood", now.goodSideDish, next.goodSideDish);
  draw("labelDiamond", now.diamond, next.diamond);
}

void GachaUpgrade::drawGains() const {
  constexpr int rewardsY = 218;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* layer = node("layerNumber");
  const UpgradeInfo* now = thing()->getLevelInfo(m_level);
  const UpgradeInfo* next = thing()->getLevelInfo(m_level + 1);
  // The width of the white number is kept so that the yellow gain can start right after it,
  // however many digits there are.
  const int reputation =
      graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 220, rewardsY, now->sp, layer);
  node("layerExp")->setVisible(next);
  // At the highest level there is nothing to compare, and the lines below read from next.
  if (!next) return;
  graphics.drawNumber(NumberType::YELLOW, engine::Align::Left, 220 + reputation, rewardsY,
                      "+" + QtUtil::getDecimalFormat(next->sp - now->sp), layer);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 436, rewardsY, next->exp, layer);
}

void GachaUpgrade::workEnded() {
  // An unchanged level means that the time has run out but the new level hasn't arrived; the next
  // call then finds a higher level and m_isTimeUp set, and the window stays. If the level has
  // risen without that first call, the upgrade was paid for and both windows close.
  if (thing()->upgradeLevel == m_level) {
    m_isTimeUp = true;  // the server is told
  } else if (m_isTimeUp) {
    drawState();
  } else {
    // Closing may destroy this object and m_window with it, so the reference is copied before.
    const engine::Weak<Gacha> window = m_window;
    closeClicked();
    if (window) window->closeClicked();
  }
}

void GachaUpgrade::goldClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // This needs a level above the present one, as its row is read without a check.
  const int gold = thing()->getLevelInfo(m_level + 1)->gold;
  thing()->startUpgrade(
      tr("뽑기 머신을 {}레벨로 업그레이드하는데\n{} 골드가 사용됩니다.\n\n업그레이드 하시겠어요?",
         "Upgrade lottery machine\nto level {}\nwith {} Gold?", m_level + 2, gold),
      SaveReason::LOTTERY);
}
