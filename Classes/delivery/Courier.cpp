#include "delivery/Courier.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "delivery/DeliveringPopup.h"
#include "network/Request.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/Payment.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

Courier::Courier(Shop* shop, FrameOrder frame, TouchOrder touch) : MapThing(frame, touch), m_shop(shop) {}

Shop* Courier::shop() const {
  return m_shop;
}

int Courier::getSecondsLeft() const {
  return static_cast<int>(getTrip().end - m_kelpmoor->userManager->getServerTimeSecs());
}

// --- The trip ---

void Courier::depart(int gold, int bonus) {
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  setTrip({now + static_cast<double>(getDeliverySeconds(upgradeLevel)), gold, bonus});
  m_kelpmoor->qtUtil->playEffect(getSound());
  if (m_balloon) m_balloon->show(false);
  m_state = LEAVING;
  startMoving();
}

void Courier::left() {
  m_state = AWAY;
  drawIcon();
}

void Courier::comeIntoSight() {
  m_kelpmoor->qtUtil->playEffect(getSound());
  if (m_balloon) m_balloon->show(false);
  m_shop->addText(getBanner(), 0);
  m_state = ARRIVING;
  startMoving();
}

void Courier::arrived() {
  m_state = PARKED;
  drawIcon();
  drawParked();
}

void Courier::finishNow(int viroru) {
  const Words& question = getWords().finishQuestion;
  buy({.price = {{rules::VIRORU, viroru}},
       .question = tr(question.korean, question.english, viroru),
       .request = [this, viroru] { return requestReturn(viroru); }},
      this, &Courier::comeBack);
}

void Courier::comeBack() {
  Trip trip = getTrip();
  trip.end = m_kelpmoor->userManager->getServerTimeSecs();
  setTrip(trip);
  if (m_state != ARRIVING) comeIntoSight();
}

void Courier::collect() {
  const Trip trip = getTrip();
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  give(m_shop, {{rules::GOLD, trip.gold}}, {.place = getTill(), .bonus = getTip(trip)});
  setTrip({.end = trip.end, .gold = 0, .bonus = trip.bonus});
  drawIcon();
  paid();
}

// --- On the map ---

bool Courier::isBusy() const {
  return !m_shop || m_shop->restaurant->isBusy();
}

void Courier::draw() {
  if (upgradeLevel == 0) return drawIcon();
  const bool isAway = m_shop->restaurant->isOwn && getSecondsLeft() > 0;
  m_state = isAway ? AWAY : PARKED;
  drawIcon();
  if (!isAway) drawParked();
}

void Courier::openBalloon(engine::Node* parent, engine::Vec2 place) {
  if (!m_shop->restaurant->isOwn) return;
  auto* balloon = engine::create<MapBalloon>(engine::Callback<>(this, &Courier::balloonClicked));
  if (!balloon) return;
  balloon->setPosition(place);
  parent->addChild(balloon);
  m_balloon = balloon;
}

void Courier::drawIcon() {
  if (!m_balloon) return;
  const auto [vehicle, scale] = getTravelIcon();
  if (upgradeLevel == 0 || m_state == AWAY) {
    m_balloon->showIcon(vehicle, scale);
  } else {
    m_balloon->hideTime();
    m_balloon->showIcon(getTrip().gold > 0 ? "ui/01MD/MD_gold.png" : "ui/03QUE/QUE_top_icon.png");
  }
  m_balloon->show(upgradeLevel > 0 || isOpen());
}

void Courier::process() {
  if (m_state == ARRIVING || m_state == LEAVING) return move();
  if (!m_balloon) return;
  if (upgradeLevel == 0) {
    m_balloon->show(isOpen());
  } else if (m_state == AWAY) {
    const int left = getSecondsLeft();
    if (left < 1) return comeIntoSight();
    m_balloon->showTime(left, getDeliverySeconds(upgradeLevel));
  }
}

void Courier::enableBalloon(bool on) {
  if (m_balloon) m_balloon->enable(on);
}

void Courier::balloonClicked() {
  if (isBusy() || m_state == ARRIVING || m_state == LEAVING) return;
  if (upgradeLevel == 0) return vehicleClicked();
  if (getSecondsLeft() < 0 && getTrip().gold > 0) {
    askServer(requestPayment(), this, &Courier::collect);
    return;
  }
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (getSecondsLeft() < 0) {
    openOrder();
  } else if (!openedPopup<DeliveringPopup>()) {
    openPopup<DeliveringPopup>(this);
  }
}
