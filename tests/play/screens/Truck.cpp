/*
 * Brings the food truck into a known state and opens its popups. The entries share the one truck
 * of the player's floor, so truck() first resets its level, upgrade, dishes and boost; then add()
 * puts dishes in, and the popup is opened last. Openers without arguments stand in the table by
 * name, the others inside a lambda.
 */
#include "Kelpmoor.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "foodTruck/TruckParts.h"
#include "parts/BuyParts.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

FoodTruck* truck(int level, bool upgrades = false) {
  auto* truck = ownFloor()->thing<FoodTruck>();
  truck->upgradeLevel = level;
  truck->upgrading = upgrades;
  // An upgrade under way has 9000 seconds left, which is two and a half hours. Without one the end
  // is 0.
  truck->upgradeEndTime =
      upgrades ? static_cast<std::int64_t>(m_kelpmoor->userManager->getServerTimeSecs()) + 9000 : 0;
  truck->cookings.clear();
  truck->setBoost(0, 0);
  player().truckItem = {7, 5, 12};
  return truck;
}

// Adds a dish of 20 portions. With sold above 0 it is done and that many are gone; with 0 it is
// still to be cooked.
void add(FoodTruck* truck, int dish, int sold) {
  auto* cooking = engine::make<TruckCookingInfo>();
  cooking->foodId = dish;
  cooking->quantity = 20;
  cooking->cost = 900;
  cooking->touch = sold;
  truck->enqueue(*cooking, 900);
  if (sold > 0) cooking->status = Cooking::DONE;
  truck->addCooking(cooking);
}

void openCookBook() {
  player().truckCookingSlot = 1;
  FoodTruck* busy = truck(2);
  add(busy, 0, 7);
  add(busy, 1, 0);
  // Has to come after truck(), which clears the boost. This one ends 3000 seconds from now.
  busy->setBoost(0, m_kelpmoor->userManager->getServerTimeSecs() + 3000);
  TruckFoodInfo& mastered = *m_kelpmoor->userManager->truckCookBookInfoManager->getFoodInfo(1);
  mastered.cookingCnt = 5000;
  // Works the grade out anew, so it has to follow the change of the count.
  mastered.setGrade();
  busy->openCookBook();
}

void openCookingInfo(int sold) {
  FoodTruck* busy = truck(1);
  add(busy, 0, sold);
  busy->openCookingInfo();
}

void openParts() {
  truck(2);
  openPopup<PartsPopup>(truckParts(), missingForTruck(8), engine::Callback<>());
}

void openPart(int level) {
  truck(level);
  openPopup<BuyParts>(truckParts(), 1, engine::Callback<>());
}

void openCompleted() {
  truck(6);
  openPopup<BuyPartsCompleted>(truckParts(), 2);
}

// Level 0 is a truck that still has to be repaired and 6 is the last level, so level 5 with an
// upgrade under way is on its way to the last.
const Screens TRUCK(Screens::RESTAURANT,
                    {
                        {"Truck, repair", [] { truck(0)->openRepair(); }},
                        {"Truck, being repaired", [] { truck(0, true)->openRepair(); }},
                        {"Truck, cook book", openCookBook},
                        {"Truck, cooking", [] { openCookingInfo(0); }},
                        {"Truck, on sale", [] { openCookingInfo(7); }},
                        {"Truck, upgrade", [] { truck(2)->openUpgrade(); }},
                        {"Truck, upgrading", [] { truck(3, true)->openUpgrade(); }},
                        {"Truck, to the last level", [] { truck(5, true)->openUpgrade(); }},
                        {"Truck, last level", [] { truck(6)->openUpgrade(); }},
                        {"Truck, missing parts", openParts},
                        {"Truck, part", [] { openPart(2); }},
                        {"Truck, last part", [] { openPart(6); }},
                        {"Truck, no more parts", openCompleted},
                    });

}  // namespace
