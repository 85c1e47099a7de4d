#include "foodTruck/TruckCookBook.h"

#include "Kelpmoor.h"
#include "cookbook/BoostPanel.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "user/UserManager.h"

bool TruckCookBook::init(FoodTruck* truck) {
  constexpr int saveForCooking = 2;
  const auto& foods = m_kelpmoor->userManager->truckCookBookInfoManager->foods;
  if (!StallCookBook::init(truck, {foods.begin(), foods.end()}, saveForCooking)) return false;
  node("layerBoost")->addChild(engine::create<BoostPanel>(truck));
  return true;
}
