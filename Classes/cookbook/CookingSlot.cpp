/*
 * Derives a slot's state from the stove and draws it. Each frame process compares dish, state and
 * training with what was last shown and redraws just the part that differs, while the gauge is
 * drawn each time for a running or completed dish.
 */
#include "cookbook/CookingSlot.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/Text.h"

namespace {

constexpr int MIDDLE = 75;
constexpr int CAPTION_Y = 28;
constexpr engine::Color TEXT{32, 32, 32};

}  // namespace

// The order of the checks matters. Dishes cook one after another, so one that isn't done runs only
// if the place before it is empty or done: with slot 0 done and dishes in 1 and 2, slot 1 is
// RUNNING and 2 is WAITING.
CookingSlot::State CookingSlot::stateOf(const Stove& stove, int number) {
  if (number >= stove.openSlots()) return CLOSED;
  const Cooking* cooking = stove.getCookingInfo(number);
  if (!cooking) return WAITING;
  if (stove.isDone(*cooking)) return COMPLETED;
  const Cooking* before = stove.getCookingInfo(number - 1);
  return before && !stove.isDone(*before) ? WAITING : RUNNING;
}

bool CookingSlot::init(Stove* stove, int number, engine::Callback<int> clicked) {
  Layer::init();
  m_stove = stove;
  m_number = number;
  m_clicked = clicked;
  if (!readBelow(this, "ccb/cooking/cookbook_slot.ccbi",
                 engine::Bindings().selector("slotClicked", this, &CookingSlot::slotClicked)))
    return false;
  button("btnSlot")->setName("btnSlot" + std::to_string(number + 1));
  const rules::Amount price = stove->priceOfSlot(number);
  node("sprCash")->setVisible(price.good == rules::VIRORU);
  node("sprDiamond")->setVisible(price.good == rules::DIAMOND);
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 88, 82, price.count,
                                     node("layerPrice"));
  m_state = stateOf(*stove, number);
  m_cooking = stove->getCookingInfo(number);
  drawDish();
  drawCaption();
  return true;
}

void CookingSlot::slotClicked() {
  m_clicked(m_number);
}

void CookingSlot::process() {
  if (!m_stove) return;
  const State state = stateOf(*m_stove, m_number);
  Cooking* cooking = m_stove->getCookingInfo(m_number);
  if (m_cooking != cooking) {
    m_cooking = cooking;
    drawDish();
  }
  // Training can be reached while the slot stays CLOSED, so the state alone wouldn't bring the
  // price into view.
  const bool isTrained = m_needsTraining && !m_stove->trainingForSlot(m_number).isMissing();
  // The exchange stands first so that m_state is updated in any case, before drawCaption reads it.
  if (std::exchange(m_state, state) != state || isTrained) drawCaption();
  if (state == RUNNING || state == COMPLETED)
    m_gauge.draw(*m_stove, m_number, sprite("sprTimerFront"), node("layerTimer"));
}

void CookingSlot::drawDish() {
  node("layerFood")->removeAllChildren();
  m_stove->drawDish(m_number, node("layerFood"));
}

void CookingSlot::drawCaption() {
  // The gauge starts afresh because the layer it draws into is emptied below.
  m_gauge = {};
  node("layerClosed")->setVisible(m_state == CLOSED);
  m_needsTraining = m_state == CLOSED && m_stove->trainingForSlot(m_number).isMissing();
  node("layerPrice")->setVisible(!m_needsTraining);
  node("sprLock")->setX(m_needsTraining ? MIDDLE : 34);
  node("layerFood")->setVisible(m_state != CLOSED);
  sprite("sprTimerFront")->setVisible(m_state == RUNNING || m_state == COMPLETED);
  m_kelpmoor->qtGraphics->setGauge(sprite("sprTimerFront"), 1);
  node("layerTimer")->removeAllChildren();
  // A running dish has no caption, as the gauge uses that layer.
  if (m_state == RUNNING) return;
  m_kelpmoor->qtGraphics->drawString(MIDDLE, CAPTION_Y, caption(), node("layerTimer"), TEXT, 18,
                                     engine::Align::Center);
}

std::string CookingSlot::caption() const {
  if (m_needsTraining)
    return tr("요리사 레벨 {}", "Chef level {}", m_stove->trainingForSlot(m_number).needed + 1);
  if (m_state == CLOSED) return tr("잠김", "not opened");
  return m_state == WAITING ? tr("대기중", "waiting") : tr("완료", "completed");
}
