/*
 * Shows the booster's state and starts it, without diamonds when it is ready and for diamonds
 * while it waits. process compares the manager's state and seconds with those shown and redraws
 * what has changed. confirmClicked goes by the state shown; both ways of starting build their
 * request in the same method and name setStatus as what follows.
 */
#include "foodStore/FoodStoreBoosterPopup.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "network/Request.h"
#include "rules/Ingredients.h"
#include "user/Payment.h"

using Booster = FoodStoreManager::Booster;

bool FoodStoreBoosterPopup::init() {
  if (!read("ccb/foodStore/food_store_booster_popup.ccbi",
            engine::Bindings().selector("confirmClicked", this, &FoodStoreBoosterPopup::confirmClicked)))
    return false;
  setStatus();
  return true;
}

void FoodStoreBoosterPopup::process() {
  const Booster booster = m_kelpmoor->foodStoreManager->booster();
  // This has to come before setStatus, which overwrites m_shown and with it the knowledge that a
  // run was on display.
  if (m_shown == Booster::RUNNING && booster == Booster::WAITING) return closeClicked();
  if (booster != m_shown) setStatus();
  if (m_kelpmoor->foodStoreManager->boosterSeconds() != m_seconds) drawTimer();
}

void FoodStoreBoosterPopup::setStatus() {
  // An open question belongs to the state before, so it must not outlive the change.
  withdraw(m_question);
  m_shown = m_kelpmoor->foodStoreManager->booster();
  const bool runs = m_shown == Booster::RUNNING;
  label("labelDesc")
      ->setText(runs ? tr("부스터 사용중입니다.", "Booster in progress.")
                     : tr("{}분 동안 식재료 상점 재고가 무제한이 됩니다.",
                          "Food store has unlimited stock for {} minute{s}.", rules::BOOSTER_SECONDS / 60));
  label("labelConfirm")->setText(runs ? tr("확인", "Confirm") : tr("부스터 시작", "Start Booster"));
  node("sprTimer")->setVisible(m_shown != Booster::READY);
  node("sprDiamond")->setVisible(m_shown == Booster::WAITING);
  drawTimer();
}

void FoodStoreBoosterPopup::drawTimer() {
  constexpr int middle = 540;
  constexpr float alone = 184;
  constexpr float overPrice = 200;
  const FoodStoreManager& store = *m_kelpmoor->foodStoreManager;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* time = node("layerNumberTime");
  engine::Node* price = node("layerNumberDiamond");
  time->removeAllChildren();
  price->removeAllChildren();
  m_seconds = store.boosterSeconds();
  // The price follows the remaining wait, so it is worked out anew along with the time.
  m_price = store.getBoosterPrice();
  label("labelConfirm")->setY(m_shown == Booster::WAITING ? overPrice : alone);
  // A ready booster has neither time nor price; the old numbers are already removed at this point.
  if (m_shown == Booster::READY) return;
  graphics.drawNumber(NumberType::WHITE, middle, m_kelpmoor->qtUtil->getRemainTime2(m_seconds), time, 1,
                      sprite("sprTimer"));
  if (m_shown == Booster::WAITING)
    graphics.drawNumber(NumberType::LARGE_WHITE, middle, m_price, price, {.scale = 0.8F},
                        sprite("sprDiamond"));
}

// The stock that goes with the request is the full one.
Request* FoodStoreBoosterPopup::request(int diamonds) {
  // boost writes the stock into its request at once, so filling the shelves after it would send
  // the old counts.
  m_kelpmoor->foodStoreManager->resetBuyTime();
  return m_kelpmoor->foodStoreManager->boost(diamonds);
}

void FoodStoreBoosterPopup::confirmClicked() {
  if (m_shown == Booster::RUNNING) return closeClicked();
  if (m_shown == Booster::READY) {
    askServer(request(0), this, &FoodStoreBoosterPopup::setStatus);
    return;
  }
  // The price is copied into the request: drawTimer may change m_price while the question is open,
  // and the player pays what the question said.
  m_question = buy({.price = {{rules::DIAMOND, m_price}},
                    .question = tr("보석 {}개를 사용해서\n부스터를 시작하시겠어요?",
                                   "Start booster now\nwith {} Diamond{s}?", m_price),
                    .request = [this, price = m_price] { return request(price); }},
                   this, &FoodStoreBoosterPopup::setStatus);
}
