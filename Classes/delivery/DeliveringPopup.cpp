/*
 * Shows a courier's running trip and lets the player pay to end it at once. `init` draws what
 * stays the same, such as the picture, level and gold, and calls `process` so that time and price
 * are there from the start. `process` redraws those two when the seconds change, and closes the
 * popup once the courier is gone or arriving. A tap on the button passes on the price that was
 * last drawn.
 */
#include "delivery/DeliveringPopup.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "delivery/Courier.h"
#include "rules/Delivery.h"
#include "rules/Prices.h"

bool DeliveringPopup::init(Courier* courier) {
  if (!read("ccb/order/delivering.ccbi",
            engine::Bindings().selector("cashClicked", this, &DeliveringPopup::cashClicked)))
    return false;
  m_courier = courier;
  const auto write = [this](const char* name, const Words& words) {
    label(name)->setText(tr(words.korean, words.english));
  };
  const CourierWords& words = courier->getWords();
  write("labelTitle", words.delivering);
  write("labelCash", words.finishNow);
  write("labelUpgrade", words.upgradeLater);
  node("labelUpgrade")->setVisible(courier->upgradeLevel < rules::VEHICLE_LEVELS);

  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  graphics.setSprite(sprite("sprVehicle"), courier->getPicture(courier->upgradeLevel, true));
  engine::Node* layer = node("layerTrip");
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 550, 283, courier->upgradeLevel, layer);
  const Courier::Trip trip = courier->getTrip();
  const int width = graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 570, 218, trip.gold, layer);
  // The tip stands behind the gold, so the width of that number moves it: after a gold number 60
  // wide it begins at x 640.
  if (const int tip = Courier::getTip(trip); tip > 0)
    graphics.drawNumber(NumberType::GREEN, engine::Align::Left, 580 + width, 218,
                        "+" + QtUtil::getDecimalFormat(tip), layer);
  process();
  return true;
}

void DeliveringPopup::process() {
  if (!m_courier || m_courier->getState() == Courier::ARRIVING) return closeClicked();
  const int left = std::max(m_courier->getSecondsLeft(), 0);
  // `m_left` starts at -1 and `left` is at least 0, so the first call draws. Later calls within
  // the same second stop here.
  if (std::exchange(m_left, left) == left) return;
  m_price = std::max(static_cast<int>(rules::priceToFinishUpgrade(left)), 1);
  engine::Node* numbers = node("layerNumber");
  numbers->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 248, 218,
                                     m_kelpmoor->qtUtil->getRemainTime(left), numbers);
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, 540, m_price, numbers, {}, sprite("sprCash"));
}

void DeliveringPopup::cashClicked() {
  if (m_courier) m_courier->finishNow(m_price);
}
