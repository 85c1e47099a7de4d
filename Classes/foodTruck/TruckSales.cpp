/*
 * Sells the dish at place 0, to guests one portion at a time or all that is left at once for
 * viroru, and then pays the bonus for the finished dish. The dish's touch counts the portions
 * sold, and everything here is worked out from it. m_isClosing and the open question keep new
 * guests away, while the dish stays in place until the server has answered.
 */
#include <algorithm>
#include <vector>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "character/guest/GuestInfo.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/TruckCookingManager.h"
#include "foodTruck/TruckFoodInfo.h"
#include "network/Request.h"
#include "parts/PartDraw.h"
#include "rules/Truck.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/Payment.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

// Counted from PLACE, which puts it at (806, 1262) on the map.
constexpr engine::Vec2 OVER_COUNTER{-140, 190};  // where the sale's rewards pop out

}  // namespace

int FoodTruck::getPrice() const {
  const StallRecipe* food = getFoodInfo(0);
  return food ? food->price : 0;
}

int FoodTruck::getTouchCnt() const {
  const TruckCookingInfo* dish = getCookingInfo(0);
  return dish ? dish->getTouch() : 0;
}

// --- To those who pass by ---

int FoodTruck::getGuestWait() const {
  int waiting = 0;
  // Guests of the café come to the same truck, so both floors count; the café may be null.
  for (const Shop* floor : {m_shop.get(), m_shop->cafe()}) {
    if (floor) waiting += static_cast<int>(std::ranges::count_if(floor->guestList, &GuestInfo::isAtTruck));
  }
  return waiting;
}

bool FoodTruck::canSell() const {
  const TruckCookingInfo* dish = getCookingInfo(0);
  // Guests who wait have a portion reserved. Of 20 portions with 17 sold and 2 guests waiting, one
  // is free; a third guest takes it, and 20 < 20 then turns the next one away.
  return dish && !isOnHold() && dish->status == Cooking::DONE &&
         dish->touch + getGuestWait() < dish->quantity;
}

void FoodTruck::sellFood() {
  TruckCookingInfo* dish = getCookingInfo(0);
  // Keeps touch from passing quantity when a guest pays after the last portion has gone.
  if (!dish || dish->touch >= dish->quantity) return;
  dish->addTouch(1);
  if (isSoldout()) sellCompleted();
}

void FoodTruck::sellCompleted() {
  m_kelpmoor->qtUtil->playEffect("cook_done");
  twinkle();
}

void FoodTruck::closeSale() {
  // Set before the guests leave, so that canSell is already false and nobody new takes their
  // places.
  m_isClosing = true;
  removeTruckGuest();
}

void FoodTruck::removeTruckGuest() const {
  for (const Shop* floor : {m_shop.get(), m_shop->cafe()}) {
    if (!floor) continue;
    for (const auto& guest : floor->guestList) guest->leaveTruck();
  }
}

// --- All that is left ---

void FoodTruck::cookingInstantSell() {
  // The reference keeps the dish alive for the request, however long the question stays open.
  const engine::Ref<TruckCookingInfo> dish = getCookingInfo(0);
  if (!dish || dish->status != Cooking::DONE || dish->getUnsold() < 1) return;
  const int rest = dish->getUnsold();
  m_question = buy(
      {.price = {{rules::VIRORU, rest}},
       .question = tr("{0} 가리비를 사용해서\n남은 {1} {0}개를 즉시 판매합니다.",
                      "It costs {0} viroru\nto sell remaining {0} x {1}.", rest, getFoodInfo(0)->getName()),
       .request =
           [this, dish, rest] {
             // Runs when the request is made and not when the question opens, so a player who
             // declines keeps the waiting guests.
             closeSale();
             return m_kelpmoor->truckCookingManager->CookingInstantSell(*dish, rest);
           }},
      this, &FoodTruck::onCookingInstantSellCompleted);
}

void FoodTruck::onCookingInstantSellCompleted() {
  TruckCookingInfo* dish = getCookingInfo(0);
  m_isClosing = false;
  // Must come before setTouch, which leaves nothing unsold: 4 portions at 50 gold pay 200 here,
  // but would pay 0 afterwards.
  give(m_shop, {{rules::GOLD, getPrice() * dish->getUnsold()}}, {.delay = AFTER_THE_PRICE});
  dish->setTouch(dish->quantity);
}

// --- Sold out ---

// The more portions there were, the surer it is: a third of the chances are for viroru, the others for a
// part.
rules::Amount FoodTruck::drawBonus(int portions) const {
  constexpr int all = 100;
  const int drawn = QtUtil::MakeRand(0, all);
  // With 20 portions, 20 / 3 is 6: a drawn 5 gives viroru, 6 to 19 a part, and 20 or more nothing.
  if (drawn < portions / 3) return {rules::VIRORU, rules::viroruOfTruck(QtUtil::getRandomCash(upgradeLevel))};
  const rules::Good part = drawn < portions ? drawPart(rules::TRUCK_PART) : rules::NOTHING;
  return {part, part == rules::NOTHING ? 0 : 1};
}

void FoodTruck::finishSale() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Drawn once and kept in m_bonus, so that the player receives the same bonus the server was told
  // of.
  m_bonus = drawBonus(getTouchCnt());
  askServer(m_kelpmoor->userManager->truckCookingSellComplete(
                m_bonus.good == rules::VIRORU ? m_bonus.count : 0,
                m_bonus.good == rules::VIRORU ? 0 : rules::partNumber(rules::TRUCK_PART, m_bonus.good),
                getTouchCnt()),
            this, &FoodTruck::onSellCompleted);
}

void FoodTruck::onSellCompleted() {
  const int sold = getTouchCnt();
  std::vector<Reward> rewards;
  if (m_bonus.count > 0) rewards.push_back({m_bonus.good, m_bonus.count});
  rewards.push_back({rules::EXP, sold});
  give(m_shop, rewards, {.place = PLACE + OVER_COUNTER, .by = Giving::BANNER});
  count(Action::SELL_FROM_TRUCK, {.amount = sold});
  // Has to be last: getTouchCnt reads place 0, which no longer holds this dish afterwards. It also
  // lifts the hold on selling.
  removeCookingInfo(0);
}
