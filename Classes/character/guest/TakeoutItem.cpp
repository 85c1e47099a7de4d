/*
 * Draws one cell of the takeout list: a running wait with its gauge and price, a guest, or a call
 * to hire a chef when the oven has no guest. The cell polls. Each update compares the guest's
 * stage and served flag with what was drawn last and rebuilds the layout only when they differ,
 * while the timer is refreshed on its own. Paying ends the wait, and tapping an arrived guest
 * opens their popup.
 */
#include "character/guest/TakeoutItem.h"

#include "Kelpmoor.h"
#include "character/guest/GuestPortrait.h"
#include "character/guest/TakeoutGuests.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "rules/Waiting.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/Payment.h"
#include "user/UserManager.h"

void TakeoutItem::drawTakeoutItem(TakeoutGuests* guests, int oven) {
  m_guests = guests;
  m_oven = oven;
  // A cell may be used again for another oven whose guest is in the same state. Without this
  // reset, update(0) would keep the old picture.
  m_drawn.reset();
  stopUpdate();
  setSize(SIZE);
  if (guest()) {
    update(0);
    startUpdate();
    return;
  }
  if (!readCard()) return;
  label("labelTitle")->setText(tr("요리사를 고용하세요.", "Hire the chef."));
  drawOven();
}

bool TakeoutItem::readCard() {
  removeAllChildren();
  return readBelow(this, "ccb/takeout/takeout_item.ccbi",
                   engine::Bindings()
                       .selector("backClicked", this, &TakeoutItem::backClicked)
                       .selector("diamondClicked", this, &TakeoutItem::diamondClicked));
}

ToGoGuestInfo* TakeoutItem::guest() const {
  return m_guests->guestOf(m_oven);
}

void TakeoutItem::update(float) {
  const ToGoGuestInfo* who = guest();
  if (!who) return;
  const State state{who->stage(), who->isServed()};
  // An empty m_drawn differs from any state, so the first pass draws.
  if (m_drawn != state) drawState(state);
  if (state.first == ToGoGuestInfo::WAITING) drawTimer();
  if (m_portrait) m_portrait->setMood(who->isAngry());
}

void TakeoutItem::drawState(const State& state) {
  m_drawn = state;
  // The layout is about to be new and its timer blank. -1 differs from any count from 0 up, so
  // drawTimer() fills it even if the second hasn't changed.
  m_drawnTime = -1;
  if (!readCard()) return;
  const bool isWaiting = state.first == ToGoGuestInfo::WAITING;
  node("layerWaiting")->setVisible(isWaiting);
  if (isWaiting) {
    label("labelTitle")->setText(tr("손님 대기", "Waiting"));
    drawOven();
  } else {
    drawGuest(state);
  }
}

void TakeoutItem::drawOven() const {
  const ItemInfo* oven =
      m_kelpmoor->shopInfoManager->getItemInfoById(m_guests->floor()->number(), OVEN, m_oven);
  if (oven) m_kelpmoor->qtGraphics->drawCcbi(oven->layoutInSkin(oven->skin), 0, 0, node("layerItem"), -1, 1);
}

// --- The wait ---

void TakeoutItem::drawTimer() {
  const int left = m_guests->secondsLeft(m_oven);
  // Updates come more often than the seconds change. The exchange stores the new value and returns
  // the old one, so the drawing is done once per change.
  if (std::exchange(m_drawnTime, left) == left) return;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  // The gauge fills as time passes: with 150 of 600 seconds left it stands at 1 - 150 / 600 =
  // 0.75. Without the cast, the integer division would give 0 until the end.
  graphics.drawTimer(sprite("sprGauge"), 1 - static_cast<float>(left) / m_guests->waitSeconds(),
                     m_kelpmoor->qtUtil->getRemainTime(left), node("layerTimer"));
  node("layerNumber")->removeAllChildren();
  graphics.drawNumber(NumberType::LARGE_WHITE, static_cast<int>(SIZE.width) / 2, rules::priceOfWaiting(left),
                      node("layerNumber"), {}, sprite("sprDiamond"));
}

void TakeoutItem::diamondClicked() {
  // Taken once, so that the question and the request name the same price although the wait runs on
  // meanwhile.
  const int price = static_cast<int>(rules::priceOfWaiting(m_guests->secondsLeft(m_oven)));
  buy({.price = {{rules::DIAMOND, price}},
       .question = tr("테이크아웃 손님을 부르는데 보석 {}개가 사용됩니다.\n테이크아웃 손님을 부르시겠어요?",
                      "Do you want to get the takeout customer for {} diamond{s}?", price),
       .request = [floor = m_guests->floor()->number(), oven = m_oven,
                   price] { return m_kelpmoor->userManager->togoGet(floor, oven, price); }},
      this, &TakeoutItem::onGetCompleted);
}

void TakeoutItem::onGetCompleted() {
  // Nothing is redrawn here. update() notices when the guest's stage has changed.
  m_guests->call(m_oven);
}

// --- The guest ---

void TakeoutItem::drawGuest(const State& state) {
  // Called for the stages after WAITING. The dish is read only for ARRIVED, since guests take up a
  // place only if they have one.
  const ToGoGuestInfo& who = *guest();
  const auto& [stage, isServed] = state;
  const bool isHere = stage == ToGoGuestInfo::ARRIVED;
  label("labelTitle")
      ->setText(isHere                             ? who.dish->getName()
                : stage == ToGoGuestInfo::ARRIVING ? tr("매장 진입 중", "Entering the store.")
                : isServed                         ? tr("테이크아웃 완료", "Takeout completed.")
                                                   : tr("테이크아웃 취소", "Takeout canceled."));
  m_portrait = engine::make<GuestPortrait>(who);
  node("layerCharacter")->addChild(m_portrait);
  m_portrait->pose(isHere ? "stand" : isServed ? "move3" : "move", isServed);
  node("layerBalloon")->setVisible(isHere);
  if (isHere) who.dish->drawSmallFood(0, 0, node("layerIcon"), true);
}

void TakeoutItem::backClicked(engine::Object* sender, engine::ButtonEvent event) {
  // The stage is asked anew, as the guest may have moved on since the cell was drawn.
  if (m_tap.hear(sender, event) && guest() && guest()->stage() == ToGoGuestInfo::ARRIVED) guest()->ask(true);
}
