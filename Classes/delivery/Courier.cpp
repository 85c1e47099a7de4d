/*
 * Runs a delivery vehicle through its round: PARKED, LEAVING, AWAY, ARRIVING and PARKED again. The
 * kind of courier stores the trip and draws the movement, while the state here decides what the
 * balloon shows and what a tap does. A trip starts with depart and ends when its time is up or a
 * paid return is granted; its gold then waits until the player collects it. Level 0 means that the
 * vehicle isn't bought yet, and its balloon leads to the purchase.
 */
#include "delivery/Courier.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "delivery/DeliveringPopup.h"
#include "delivery/VehicleUpgrade.h"
#include "effect/NumberInfo.h"
#include "network/Request.h"
#include "shop/CatalogueRecords.h"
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
  // Anything longer past than a second is cut to -1. The cast drops fractions, so 0.6 seconds left
  // already count as 0.
  return static_cast<int>(std::max(getTrip().end - m_kelpmoor->userManager->getServerTimeSecs(), -1.0));
}

std::int64_t Courier::getEndTime() const {
  return static_cast<std::int64_t>(m_kelpmoor->userManager->getServerTimeSecs()) +
         getDeliverySeconds(upgradeLevel);
}

// --- The trip ---

void Courier::depart(int gold, int bonus) {
  // The new end has to be stored before the vehicle is AWAY: process compares it with the clock
  // then, and an old one would bring it back at once.
  setTrip({static_cast<double>(getEndTime()), gold, bonus});
  m_kelpmoor->qtUtil->playEffect(getSound());
  if (m_balloon) m_balloon->setVisible(false);
  m_state = LEAVING;
  startMoving();
}

void Courier::left() {
  m_state = AWAY;
  drawIcon();
}

void Courier::comeIntoSight() {
  m_kelpmoor->qtUtil->playEffect(getSound());
  if (m_balloon) m_balloon->setVisible(false);
  m_shop->addText(getWords().arrives, 0);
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
  // The trip changes only in comeBack, once the purchase is done.
  buy({.price = {{rules::VIRORU, viroru}},
       .question = tr(question.korean, question.english, viroru),
       .request = [this, viroru] { return requestReturn(viroru); }},
      this, &Courier::comeBack);
}

void Courier::comeBack() {
  Trip trip = getTrip();
  // With the old end kept, a later draw would still find time left and set the vehicle back to
  // AWAY.
  trip.end = m_kelpmoor->userManager->getServerTimeSecs();
  setTrip(trip);
  comeIntoSight();
}

void Courier::collect() {
  const Trip trip = getTrip();
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  // The bonus is rounded down: 250 gold at 15 percent give 37 more.
  give(m_shop, {{rules::GOLD, trip.gold}}, {.place = getTill(), .bonus = getTip(trip)});
  // Gold of 0 marks the payment as taken. It has to be stored before drawIcon, which would
  // otherwise go on showing money.
  setTrip({.end = trip.end, .gold = 0, .bonus = trip.bonus});
  drawIcon();
  paid();
}

// --- On the map ---

bool Courier::isBusy() const {
  return !m_shop || m_shop->restaurant->isBusy();
}

void Courier::draw() {
  m_isSeen = isKnown();
  if (!m_isSeen && m_balloon) m_balloon->setVisible(false);
  if (!m_isSeen) return;
  if (upgradeLevel == 0) return drawIcon();
  // In somebody else's restaurant it stands parked, whatever its trip says.
  const bool isAway = m_shop->restaurant->isOwn && getSecondsLeft() > 0;
  m_state = isAway ? AWAY : PARKED;
  drawIcon();
  if (!isAway) drawParked();
}

void Courier::openBalloon(engine::Node* parent, engine::Vec2 place) {
  if (!m_shop->restaurant->isOwn) return;
  auto* balloon =
      engine::create<MapBalloon>(engine::Callback<>(this, &Courier::balloonClicked), getWords().balloon);
  if (!balloon) return;
  balloon->setPosition(place);
  parent->addChild(balloon);
  m_balloon = balloon;
}

void Courier::drawIcon() {
  if (!m_balloon) return;
  const auto [vehicle, scale] = getTravelIcon();
  // A vehicle not yet bought shows the same icon as one on its way. A parked one shows gold while
  // a payment waits, otherwise the sign for an order.
  if (upgradeLevel == 0 || m_state == AWAY) {
    m_balloon->showIcon(vehicle, scale);
  } else {
    m_balloon->hideTime();
    m_balloon->showIcon(getTrip().gold > 0 ? "ui/01MD/MD_gold.png" : "ui/03QUE/QUE_top_icon.png");
  }
  // Once bought, the balloon stays; before that it shows only while the vehicle can be had.
  m_balloon->setVisible(upgradeLevel > 0 || isOpen());
}

void Courier::process() {
  // As long as the record is missing, each call tries to draw again. The qualified name runs this
  // class's version even where a kind of courier has its own.
  if (!m_isSeen) return Courier::draw();
  if (m_state == ARRIVING || m_state == LEAVING) return move();
  if (!m_balloon) return;
  if (upgradeLevel == 0) {
    m_balloon->setVisible(isOpen());
  } else if (m_state == AWAY) {
    const int left = getSecondsLeft();
    // The answer that is awaited may be the one to a paid return.
    if (left < 1 && !m_kelpmoor->isSpinnerEnabled()) return comeIntoSight();
    // While the spinner holds up the return, the time left can be -1, which is shown as 0.
    m_balloon->showTime(std::max(left, 0), getDeliverySeconds(upgradeLevel));
  }
}

void Courier::balloonClicked() {
  if (!m_isSeen || isBusy() || m_state == ARRIVING || m_state == LEAVING) return;
  if (upgradeLevel == 0) return vehicleClicked();
  if (m_state == PARKED && getTrip().gold > 0) {
    // The gold is given only when the server has answered; until then the trip keeps it.
    askServer(requestPayment(), this, &Courier::collect);
    return;
  }
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (m_state == PARKED) {
    openOrder();
  } else if (!openedPopup<DeliveringPopup>()) {
    openPopup<DeliveringPopup>(this);
  }
}

// --- Its levels ---

int Courier::getSp(int floor) const {
  // Without level data, or for another floor than its own, it adds no reputation.
  const UpgradeInfo* level = getLevelInfo(upgradeLevel);
  return level && floor == getFloor() ? level->sp : 0;
}

// Of the floor whose dishes it delivers.
void Courier::addReputation(int points, int delay) {
  constexpr int afterExp = 20;
  credit(m_shop->restaurant->floor(getFloor()), rules::REPUTATION, points);
  NumberInfo::show(m_shop, {.x = static_cast<int>(getPlace().x),
                            .y = static_cast<int>(getPlace().y),
                            .good = rules::REPUTATION,
                            .amount = points,
                            .delay = delay + afterExp});
}

void Courier::vehicleClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<VehicleUpgrade>(this);
}

void Courier::setUpgrade(int delay) {
  // A level's reputation is a total, so only the growth is credited: from 30 to 50 that is 20. The
  // old value has to be read before the upgrade changes the level.
  const int before = getSp(getFloor());
  Upgradable::setUpgrade(delay);
  m_kelpmoor->qtUtil->playEffect("twinkle");
  give(m_shop, {{rules::EXP, getLevelInfo(upgradeLevel)->exp}}, {.place = getPlace(), .delay = delay});
  addReputation(getSp(getFloor()) - before, delay);
  // The first level is the purchase itself: the vehicle goes straight to PARKED and gets its order
  // icon. Later levels redraw it only when it is parked; on the road its picture is left alone.
  if (upgradeLevel == 1) {
    arrived();
    bought();
  } else if (m_state == PARKED) {
    drawParked();
  }
}

// --- Touches ---

bool Courier::shopTouchBegan(const engine::Touch& touch) {
  if (isBusy()) return false;
  const engine::Vec2 finger = m_shop->getScaledTouchPoint();
  // The first visible target under the finger wins, so the order of getTargets settles overlaps.
  for (const Target& target : getTargets()) {
    if (!target.picture || !target.picture->isVisible()) continue;
    const engine::Size size = target.picture->size();
    // `place` is the middle: a picture of 80 by 60 at 200, 100 reaches from 160 to 240 and from 70
    // to 130.
    const engine::Vec2 corner = target.place - engine::Vec2{size.width / 2, size.height / 2};
    if (!engine::Rect{corner.x, corner.y, size.width, size.height}.contains(finger)) continue;
    // Both are noted before the press starts, as showPress scales this picture and tapped chooses
    // by the flag between vehicle and balloon.
    m_pressed = target.picture;
    m_isVehiclePressed = target.isVehicle;
    return press(touch);
  }
  return false;
}

void Courier::showPress(bool on) {
  if (m_pressed) m_pressed->setScale(on ? 1.1F : 1);
}
