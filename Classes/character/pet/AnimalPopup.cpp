/*
 * Runs the waiting part of an animal's popup: it counts down, offers to pay, and changes once to
 * the arrival. process compares the derived class's secondsLeft with what is shown and redraws
 * when a whole second has passed. Both the end of the wait and a payment lead to drawThere, after
 * which process does nothing more.
 */
#include "character/pet/AnimalPopup.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "user/Payment.h"

bool AnimalPopup::read(std::string_view layout) {
  if (!Popup::read(layout, engine::Bindings()
                               .selector("cashClicked", this, &AnimalPopup::cashClicked)
                               .selector("confirmClicked", this, &AnimalPopup::closeClicked)))
    return false;
  // Fills the popup at once. This already calls secondsLeft, priceOf or arrival, so a derived
  // class must have ready what those use before it calls read.
  process();
  return true;
}

void AnimalPopup::process() {
  if (m_isThere) return;
  if (secondsLeft() <= 0) {
    drawThere();
  } else if (static_cast<int>(secondsLeft()) != m_seconds) {
    drawWait();
  }
}

void AnimalPopup::drawWait() {
  constexpr int middle = 540;
  m_seconds = static_cast<int>(secondsLeft());
  m_price = priceOf(m_seconds);
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  for (const char* layer : {"layerTime", "layerPrice"}) node(layer)->removeAllChildren();
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 0, 0,
                      m_kelpmoor->qtUtil->getRemainTime2(m_seconds), node("layerTime"));
  graphics.drawNumber(NumberType::LARGE_WHITE, middle, m_price, node("layerPrice"), {}, sprite("sprCash"));
}

void AnimalPopup::drawThere() {
  m_isThere = true;
  node("layerWait")->setVisible(false);
  node("layerThere")->setVisible(true);
  label("labelThere")->setText(arrival());
}

void AnimalPopup::cashClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Question and request carry the price of this moment, because m_price goes on falling while the
  // player decides. The request also holds a reference that keeps the popup alive.
  buy({.price = {{rules::VIRORU, m_price}},
       .question = questionFor(m_price),
       .request = [self = engine::Ref(this), price = m_price] { return self->payFor(price); }},
      this, &AnimalPopup::onPaid);
}

void AnimalPopup::onPaid() {
  bringNow();
  drawThere();
}
