/*
 * Runs the lottery window from a button press to the shown prizes. A press draws the prizes at
 * once into m_prizes, and the wheel turns for a second before spinEnded stores them and sends the
 * purchase. The answer ends the spin in onGachaCompleted, and flashEnded then reveals and credits
 * what came; a refusal goes to drawRefused instead. These steps all work on the same m_prizes, so
 * the buttons stay disabled from the press until the flash has ended or the server has refused.
 * Apart from this, process() keeps the title and the upgrade timer in step with the machine.
 */
#include "gacha/Gacha.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "common/QtEffect.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "engine/system/Scheduler.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "gacha/GachaUpgrade.h"
#include "gacha/LotteryDraw.h"
#include "gacha/MachineStar.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tutorial/TutorialManager.h"
#include "user/GoodInfo.h"
#include "user/Payment.h"
#include "user/UserManager.h"

namespace {

constexpr int TEN = 10;
constexpr const char* RAYS = "ccb/effect/levelup_spin01.ccbi";

Price tickets(int draws) {
  return {{rules::LOTTERY_TICKET, draws}};
}

// A side dish goes by its own name, and diamonds are named with their count. For other goods
// nameOf() is asked first, and getName() of the prize steps in when that text is empty.
std::string nameOfPrize(const Reward& prize) {
  if (const FoodDecoItemInfo* dish = prize.sideDish) return tr(dish->name.c_str(), dish->name2.c_str());
  if (prize.good == rules::DIAMOND) return tr("{} 보석", "{} Diamond{s}", prize.count);
  const std::string part = nameOf(prize.good);
  return part.empty() ? prize.getName() : part;
}

void later(float seconds, const engine::Callback<float>& callback) {
  engine::host().scheduler().after(seconds, callback);
}

}  // namespace

void Gacha::open(FloorAcc* machine) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<Gacha>(machine);
}

bool Gacha::init(FloorAcc* machine) {
  m_machine = machine;
  m_hasCafeParts = ownFloor(1) && player().checkCoupon();
  if (!read("ccb/gacha/gacha_popup.ccbi", engine::Bindings()
                                              .selector("confirmClicked", this, &Gacha::confirmClicked)
                                              .selector("confirmClicked2", this, &Gacha::confirmClicked2)
                                              .selector("upgradeClicked", this, &Gacha::upgradeClicked)
                                              .selector("itemClicked", this, &Gacha::itemClicked)))
    return false;
  drawTitle();
  drawPrice("sprTickets", TEN);
  clearItems();
  return true;
}

void Gacha::process() {
  // The level can rise while the window is open, so the drawn level is compared with the
  // machine's. drawTitle() stores the new one, which keeps the title from being redrawn on each
  // call.
  if (m_machine->upgradeLevel != m_level) drawTitle();
  node("layerTimer")->setVisible(m_machine->upgrading);
  const int seconds = m_machine->getRemainingTime();
  // The gauge is redrawn when the number of seconds changes. m_seconds starts at -1 so that the
  // first value counts as a change.
  if (!m_machine->upgrading || seconds == m_seconds) return;
  m_seconds = seconds;
  m_machine->drawUpgradeTimer(node("layerTimerNumber"), sprite("sprGauge"));
}

HandPlace Gacha::taught() {
  // The hand points at the single draw, and not while a draw is running, because the button is
  // disabled then.
  const bool isNext = m_kelpmoor->tutorialManager->checkTutorial(rules::DRAW_LOT);
  return isNext && button("btnConfirm")->isEnabled() ? button("btnConfirm") : nullptr;
}

void Gacha::backKeyClicked() {
  // The back key follows the close button's state, so it can't close the window in the middle of a
  // draw either.
  if (button("btnClose")->isEnabled()) closeClicked();
}

void Gacha::upgradeClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopupOver<GachaUpgrade>(this, this);
}

// --- A draw ---

void Gacha::confirmClicked() {
  // A free draw skips the payment check, so it needs no ticket. Ten draws have no such exception.
  if (player().freeGacha > 0 || canPay(tickets(1))) startClicked(1);
}

void Gacha::confirmClicked2() {
  if (canPay(tickets(TEN))) startClicked(TEN);
}

void Gacha::startClicked(int draws) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // This must come before the new draw: it removes the pictures of the last prizes, and the
  // balloon that may still name one of them.
  clearItems();
  enableButtons(false);
  node("layerIdle")->setVisible(false);
  node("layerRotation")->setVisible(true);
  engine::timelines(root())->play("Rotation");
  // The prizes are settled before the wheel has turned; the spin that follows is for show. The
  // list holds exactly as many entries as draws, and the later steps tell a single draw from ten
  // by its size.
  m_prizes = drawLottery(m_machine->upgradeLevel, draws, m_hasCafeParts);
  later(1, {this, &Gacha::spinEnded});
}

void Gacha::spinEnded(float) {
  for (const Reward& prize : m_prizes) store(prize);
  // This is remembered for the answer, which must use up the free draw just when this request was
  // sent without a price. Ten prizes cost ten tickets even while a free draw is left.
  m_isFree = m_prizes.size() == 1 && player().freeGacha > 0;
  UserManager& server = *m_kelpmoor->userManager;
  buy({.price = m_isFree ? Price() : tickets(static_cast<int>(m_prizes.size())),
       .request =
           [&] { return m_prizes.size() == 1 ? server.gacha(m_prizes.front()) : server.gacha2(m_prizes); },
       .refused = [this] { drawRefused(); }},
      this, &Gacha::onGachaCompleted);
}

// The idle picture stays hidden here, as the prizes take its place after a successful draw.
// drawRefused() brings it back itself.
void Gacha::stopSpinning() {
  engine::timelines(root())->reset();
  engine::timelines(root())->stop();
  node("layerRotation")->setVisible(false);
}

void Gacha::drawRefused() {
  stopSpinning();
  node("layerIdle")->setVisible(true);
  enableButtons(true);
}

void Gacha::onGachaCompleted() {
  // The free draw has to be cleared before drawTicket(), which decides by it whether to show the
  // free sign or the ticket's price.
  if (m_isFree) player().freeGacha = 0;
  m_machine->setBalloon();
  drawTicket();
  count(Action::DRAW_LOTTERY, {.amount = static_cast<int>(m_prizes.size())});

  stopSpinning();
  // One special prize among ten is enough for the richer sound.
  m_kelpmoor->qtUtil->playEffect(std::ranges::any_of(m_prizes, isSpecial) ? "lottery_cash" : "gift_open");
  m_kelpmoor->qtGraphics->setEffect(0, 0, "ccb/effect/flash.ccbi", node("layerFlash"));
  label("labelDescription")->setText("");
  const bool isSingle = m_prizes.size() == 1;
  // A single prize appears without rays while the flash plays for a second; flashEnded() draws it
  // again, with rays if it is special. Ten prizes wait 0.2 seconds and are first drawn when the
  // flash has ended.
  if (isSingle) drawPrize(false);
  later(isSingle ? 1 : 0.2F, {this, &Gacha::flashEnded});
}

// What came out is the player's. Side dishes already lie in their storage.
void Gacha::flashEnded(float) {
  enableButtons(true);
  if (m_prizes.size() == 1) {
    drawPrize(isSpecial(m_prizes.front()));
    label("labelDescription")->setText(nameOfPrize(m_prizes.front()));
    give(ownFloor(), m_prizes);
  } else {
    showPrizes();
    // Side dishes are left out because spinEnded() has already passed them to store(); crediting
    // them here would count them twice.
    for (const Reward& prize : m_prizes)
      if (!prize.sideDish) credit(ownFloor(), prize.good, prize.count);
  }
  // The tutorial teaches the single draw, so ten at once don't complete its step.
  if (m_prizes.size() == 1) m_kelpmoor->tutorialManager->stepDone(rules::DRAW_LOT);
}

void Gacha::enableButtons(bool on) {
  for (const char* name : {"btnConfirm", "btnConfirm2", "btnUpgrade", "btnClose"})
    button(name)->setEnabled(on);
}

// --- Looks ---

void Gacha::drawTitle() {
  // Levels count from zero and players count from one, so level 0 is titled "Level 1". The plus
  // sign goes away when there is no row for a next level.
  m_level = m_machine->upgradeLevel;
  label("labelTitle")->setText(tr("뽑기 머신(레벨 {})", "Lottery machine(Level {})", m_level + 1));
  node("sprPlus")->setVisible(m_machine->getLevelInfo(m_level + 1));
  showMachineStar(m_level, {node("sprItem2"), node("sprItem3"), node("sprItem4")});
  drawTicket();
}

void Gacha::drawTicket() {
  const bool isFree = player().freeGacha > 0;
  node("sprFree")->setVisible(isFree);
  node("layerTicket")->setVisible(!isFree);
  drawPrice("sprTicket", 1);
}

void Gacha::clearItems() {
  node("layerBg")->setVisible(true);
  node("layerItemBg")->setVisible(false);
  node("layerItemBalloon")->setVisible(false);
  node("layerItem")->removeAllChildren();
  node("layerPrizes")->removeAllChildren();
  label("labelDescription")->setText(tr("두근 두근 무엇이 나올까요?", "So exciting! What will I get?"));
}

void Gacha::drawPrize(bool withRays) {
  constexpr float square = 140;
  engine::Node* layer = node("layerItem");
  // A single prize is drawn twice in each draw, so the first picture has to go before the second
  // is added.
  layer->removeAllChildren();
  if (withRays) m_kelpmoor->qtGraphics->drawCcbi(RAYS, 0, 0, layer);
  m_prizes.front().draw({}, square, layer);
}

// All ten, in their cells.
void Gacha::showPrizes() {
  constexpr float square = 104;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  node("layerBg")->setVisible(false);
  node("layerItemBg")->setVisible(true);
  engine::Node* layer = node("layerPrizes");
  for (std::size_t i = 0; i < m_prizes.size(); ++i) {
    const Reward& prize = m_prizes[i];
    // Prize i belongs to button i + 1: the first prize lies at btnItem1 and the tenth at
    // btnItem10. itemClicked() relies on the same order.
    const engine::Vec2 cell = button("btnItem" + std::to_string(i + 1))->position();
    if (isSpecial(prize)) graphics.drawCcbi(RAYS, cell.x, cell.y, layer, 0.5F, 0.5F);
    prize.draw(cell, square, layer);
    // Gold, viroru and diamonds get their amount written below the picture.
    const bool isAmount =
        prize.good == rules::GOLD || prize.good == rules::VIRORU || prize.good == rules::DIAMOND;
    if (isAmount)
      graphics.drawNumber(NumberType::WHITE, engine::Align::Center, static_cast<int>(cell.x),
                          static_cast<int>(cell.y) - 56, prize.count, layer);
  }
}

// Tells what a cell holds while it is held.
void Gacha::itemClicked(engine::Object* sender, engine::ButtonEvent event) {
  // Moving the finger within the cell leaves the balloon as it is. A press shows it, and whatever
  // other event follows hides it.
  if (event == engine::ButtonEvent::DragInside) return;
  engine::Node* balloon = node("layerItemBalloon");
  balloon->setVisible(event == engine::ButtonEvent::Down);
  if (event != engine::ButtonEvent::Down) return;
  const auto* cell = static_cast<engine::Button*>(sender);
  balloon->setPosition(cell->position() + engine::Vec2{0, 112});
  // Tags count from one, so the cell with tag 3 reads m_prizes.at(2). The tags in the layout must
  // match the numbers in the buttons' names.
  label("labelItem")->setText(nameOfPrize(m_prizes.at(cell->tag() - 1)));
}
