#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "foodTruck/TruckCookingManager.h"
#include "network/Request.h"
#include "rules/Prices.h"
#include "rules/Truck.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "social/FriendManager.h"
#include "user/Payment.h"
#include "user/UpgradeManager.h"
#include "user/UserManager.h"

namespace {

constexpr int SAVE_FOR_TRUCK = 2;

// The player has paid to have a dish done now.
class Completion : public engine::Object {
 public:
  Completion(FoodTruck* truck, Cooking* cooking) : m_truck(truck), m_cooking(cooking) {}
  void finish() { m_truck->finishCooking(m_cooking); }

 private:
  engine::Ref<FoodTruck> m_truck;
  engine::Ref<Cooking> m_cooking;
};

}  // namespace

// --- The dishes ---

FoodTruck::Status FoodTruck::getStatus() const {
  if (cookings.empty()) return EMPTY;
  return cookings.front()->status == Cooking::COOKING ? COOKING : SELLING;
}

TruckCookingInfo* FoodTruck::getCookingInfo(int place) const {
  return place >= 0 && place < std::ssize(cookings) ? cookings[place].get() : nullptr;
}

TruckFoodInfo* FoodTruck::getFoodInfo(int place) const {
  const Cooking* cooking = getCookingInfo(place);
  return cooking ? recipeOf(*cooking) : nullptr;
}

TruckFoodInfo* FoodTruck::recipeOf(const Cooking& cooking) const {
  const bool isOwn = m_shop->restaurant->isOwn;
  const TruckCookBookInfoManager& book = isOwn ? *m_kelpmoor->userManager->truckCookBookInfoManager
                                               : *m_kelpmoor->friendManager->truckCookBookInfoManager;
  return book.getFoodInfo(cooking.foodId);
}

void FoodTruck::drawDish(int place, engine::Node* plate) const {
  if (const TruckFoodInfo* food = getFoodInfo(place)) food->drawSmallFood(0, 0, plate);
}

int FoodTruck::getSoldCnt(int place) const {
  return getCookingInfo(place)->touch;
}

void FoodTruck::addCooking(TruckCookingInfo* cooking) {
  cookings.emplace_back(cooking);
}

// The one behind it moves up.
void FoodTruck::removeCookingInfo(int place) {
  if (!getCookingInfo(place)) return;
  cookings.erase(cookings.begin() + place);
  for (; TruckCookingInfo* next = getCookingInfo(place); ++place) --next->slotId;
  m_isClosing = false;
}

// --- Done ---

// The server hears only of the dish on the truck, so the one behind it stays what it is until its turn.
bool FoodTruck::isDone(const Cooking& cooking) const {
  return Stove::isDone(cooking) || getTimeLeft(cooking) == 0;
}

void FoodTruck::processCookings() {
  TruckCookingInfo* cooking = getCookingInfo(0);
  if (!cooking || cooking->status != Cooking::COOKING) return;
  if (getTimeLeft(*cooking) > 0 || m_kelpmoor->isSpinnerEnabled()) return;
  cooking->status = Cooking::DONE;
  countCooking(*cooking);
  askServer(m_kelpmoor->truckCookingManager->CookingCheckComplete(*cooking), Wait::GOING_ON);
}

void FoodTruck::countCooking(const Cooking& cooking) const {
  m_kelpmoor->qtUtil->playEffect("cook_done");
  TruckFoodInfo* food = recipeOf(cooking);
  if (!food) return;
  ++food->cookingCnt;
  food->setGrade();
}

int FoodTruck::getInstant(const Cooking& cooking) const {
  const TruckFoodInfo* food = recipeOf(cooking);
  if (!food) return 0;
  const std::int64_t profit = std::int64_t{food->getAddedQuantity()} * food->price - food->getTotalCost();
  return static_cast<int>(rules::priceToFinishSale(getTimeLeft(cooking), food->sec, profit));
}

void FoodTruck::finishNow(Cooking* cooking, int cash, int potion) {
  const engine::Ref<TruckCookingInfo> dish = getCookingInfo(indexOf(cooking));
  if (!dish) return;
  buy({.price = {potion > 0 ? rules::Amount{rules::POTION, potion} : rules::Amount{rules::VIRORU, cash}},
       .request = [dish, cash,
                   potion] { return m_kelpmoor->truckCookingManager->CookingComplete(*dish, cash, potion); }},
      engine::make<Completion>(this, cooking), &Completion::finish);
}

void FoodTruck::finishCooking(Cooking* cooking) {
  if (const int place = indexOf(cooking); place >= 0) changeEndTime(place);
  cooking->status = Cooking::DONE;
  cooking->endTime = m_kelpmoor->userManager->getServerTimeSecs() - 1;
  countCooking(*cooking);
}

// --- Thrown away ---

// Older records don't tell what was paid.
int FoodTruck::getRefund(const Cooking& cooking) const {
  const TruckFoodInfo* food = recipeOf(cooking);
  return cooking.cost > 0 || !food ? cooking.cost : food->getTotalCost();
}

// What it has sold is the player's, so the server hears of that first.
Request* FoodTruck::requestRemoval(const Cooking& cooking, int refund) {
  UserManager& player = *m_kelpmoor->userManager;
  if (indexOf(&cooking) == 0) closeSale();
  if (player.userInfo->getEarnGold(EARN_TRUCK) > 0) player.updateShop(SAVE_FOR_TRUCK);
  return m_kelpmoor->truckCookingManager->CookingDelete(static_cast<const TruckCookingInfo&>(cooking),
                                                        refund);
}

// --- Its places, and the boost ---

int FoodTruck::slotCount() const {
  return rules::TRUCK_SLOTS;
}

int FoodTruck::openSlots() const {
  return 1 + m_shop->restaurant->owner->truckCookingSlot;
}

rules::Amount FoodTruck::priceOfSlot(int /*number*/) const {
  return rules::TRUCK_SLOT;
}

Request* FoodTruck::requestSlot() {
  return m_kelpmoor->truckCookingManager->upgradeCookingSlot();
}

void FoodTruck::slotOpened() {
  m_shop->restaurant->owner->truckCookingSlot = 1;
}

Request* FoodTruck::boost(int cash, int coupon, int diamond) {
  return engine::make<UpgradeManager>()->truckBoost(cash, coupon, diamond);
}

void FoodTruck::setBoost(double /*start*/, double end) {
  boostEndTime = end;
}
