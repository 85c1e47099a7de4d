/*
 * Lets a guest on the street halt at the food truck, wait and pay for a portion. followStreet asks
 * passesTruck after a step and then calls stopAtTruck. From there processAtTruck counts m_wait
 * down to buyFromTruck, which the balloon's callback can also reach sooner. leaveTruck ends the
 * stop, with or without a purchase, and sends them on in the direction kept in m_wayOn.
 */
#include <utility>

#include "Kelpmoor.h"
#include "character/guest/GuestInfo.h"
#include "common/QtUtil.h"
#include "delivery/MapBalloon.h"
#include "effect/NumberInfo.h"
#include "foodTruck/FoodTruck.h"
#include "rules/Truck.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "user/UserInfo.h"

// On the street some stop at the food truck and buy a portion.

namespace {

// The line before its counter runs from here across the pavement.
const engine::Vec2 COUNTER = FoodTruck::PLACE + engine::Vec2{-30, 15};
constexpr engine::Size PAVEMENT{280, 140};
constexpr int TO_COUNTER = 0;  // as directions count

engine::Vec2 onMap(engine::Vec2 place) {
  return {place.x, Kelpmoor::SHOP_HEIGHT - place.y};
}

// Which side of the line they are on, in their direction along the wall.
float beyondLine(engine::Vec2 place) {
  // Zero is on the line, which rises by one for every two across. Walking in direction 1 makes the
  // value grow, direction 3 makes it fall.
  const engine::Vec2 way = onMap(place) - COUNTER;
  return way.y - way.x / 2;
}

}  // namespace

// Compares both ends of the step, since a stride rarely ends right on the line. In direction 1, a
// step from {100, 47} to {95, 49.5}, counted from COUNTER, goes from -3 to 2 and so crosses it.
bool GuestInfo::passesTruck(engine::Vec2 before) const {
  if (!m_likesTruck || (direction != 1 && direction != 3)) return false;
  const engine::Vec2 from = onMap(before) - COUNTER;
  if (from.x <= 0 || from.x >= PAVEMENT.width || from.y <= 0 || from.y >= PAVEMENT.height) return false;
  const bool isRising = direction == 1;
  return isRising ? beyondLine(before) <= 0 && beyondLine(place) >= 0
                  : beyondLine(before) >= 0 && beyondLine(place) <= 0;
}

void GuestInfo::stopAtTruck() {
  const Restaurant& restaurant = *shop->restaurant;
  const FoodTruck* truck = restaurant.scene()->thing<FoodTruck>();
  // Who can't buy walks on and keeps m_likesTruck.
  if (!truck || !truck->canSell() || !restaurant.isOwn || restaurant.isInGradeTest()) return;
  // Cleared so that they don't stop again at the same line when they walk on.
  m_likesTruck = false;
  m_wayOn = std::exchange(direction, TO_COUNTER);
  status = AT_TRUCK;
  m_wait = rules::framesAtTruck(truck->upgradeLevel);
  auto* balloon = engine::create<MapBalloon>(engine::Callback<>(this, &GuestInfo::buyFromTruck));
  // Without a balloon they still wait, and buy when the time is up.
  if (!balloon) return;
  balloon->hideTime();
  const StallRecipe& sold = *truck->getFoodInfo(0);
  sold.drawInBalloon(balloon->clearFor(sold.file));
  balloon->setPosition(onMap(place) + engine::Vec2{0, 40});
  restaurant.scene()->shopLayer()->addChild(balloon, m_sortIndex + 1);
  m_order = balloon;
}

void GuestInfo::processAtTruck() {
  if (shop->restaurant->scene()->thing<FoodTruck>()->isOnHold()) return;
  // A wait of 2 ends in the third frame. While the truck is on hold it stands still.
  if (--m_wait < 0) buyFromTruck();
}

void GuestInfo::buyFromTruck() {
  // Countdown and balloon both lead here; whoever comes second finds another status, so nobody
  // pays twice.
  if (status != AT_TRUCK) return;
  Shop* scene = shop->restaurant->scene();
  auto* truck = scene->thing<FoodTruck>();
  const int price = truck->getPrice();
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  shop->restaurant->owner->earnGold(EARN_TRUCK, price);
  scene->addGold(price);
  const engine::Vec2 over = onMap(place) + engine::Vec2{0, 160};
  NumberInfo::show(
      scene,
      {.x = static_cast<int>(over.x), .y = static_cast<int>(over.y), .good = rules::GOLD, .amount = price});
  leaveTruck();
  truck->sellFood();
}

void GuestInfo::leaveTruck() {
  // The balloon goes whatever the status; the rest is for those who still stand here.
  if (m_order) m_order->removeFromParent();
  if (status != AT_TRUCK) return;
  // What is left of the wait must go: a walking guest with m_wait above 0 is hidden and doesn't
  // move.
  m_wait = 0;
  direction = m_wayOn;
  status = WALKING;
}
