/*
 * Opens the general stall cook book with the truck's recipes and adds a boost panel that works on
 * the same truck.
 */
#include "foodTruck/TruckCookBook.h"

#include "Kelpmoor.h"
#include "cookbook/BoostPanel.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "user/SaveReason.h"
#include "user/UserManager.h"

bool TruckCookBook::init(FoodTruck* truck) {
  const auto& foods = m_kelpmoor->userManager->truckCookBookInfoManager->foods;
  // This comes first: if the book fails to open, no panel is added.
  if (!StallCookBook::init(truck, {foods.begin(), foods.end()}, SaveReason::TRUCK_COOKING)) return false;
  node("layerBoost")->addChild(engine::create<BoostPanel>(truck));
  return true;
}
