/*
 * Puts together the signed requests about the truck's dishes, each kind under its own number. No
 * method here changes the dish or the truck: the request is returned, and the caller acts on the
 * answer.
 */
#include "foodTruck/TruckCookingManager.h"

#include "Kelpmoor.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "network/RequestFields.h"
#include "user/UserManager.h"

namespace {

// Slot and food together name the dish; CookingCheckComplete sends the food alone.
void addPlace(RequestFields& fields, const TruckCookingInfo& cooking) {
  fields.add("slotId", cooking.slotId).add("foodId", cooking.foodId);
}

}  // namespace

// End time and quantity go out as they stand in the dish, so the caller must have set them before.
// A foodId that the book does not know sends an empty name.
Request* TruckCookingManager::CookingCreate(const TruckCookingInfo& cooking, int gold, int discount) {
  const TruckFoodInfo* food = m_kelpmoor->userManager->truckCookBookInfoManager->getFoodInfo(cooking.foodId);
  RequestFields fields;
  addPlace(fields.user(), cooking);
  fields.cdata("name", food ? food->getName() : "").add("endTime", cooking.endTime);
  return sendSigned(6051, fields.add("gold", gold).add("qty", cooking.quantity).add("discount", discount));
}

Request* TruckCookingManager::CookingDelete(const TruckCookingInfo& cooking, int gold) {
  RequestFields fields;
  addPlace(fields.user(), cooking);
  return sendSigned(6052, fields.add("gold", gold));
}

Request* TruckCookingManager::CookingComplete(const TruckCookingInfo& cooking, int cash, int potion) {
  RequestFields fields;
  addPlace(fields.userWithName(), cooking);
  return sendSigned(6053, fields.add("cash", cash).add("potion", potion));
}

Request* TruckCookingManager::CookingCheckComplete(const TruckCookingInfo& cooking) {
  return sendSigned(6054, RequestFields().user().add("foodId", cooking.foodId));
}

Request* TruckCookingManager::upgradeCookingSlot() {
  return sendSigned(6055, RequestFields().userWithName());
}

// The caller works out the price: the truck passes the number of unsold portions, one viroru for
// each.
Request* TruckCookingManager::CookingInstantSell(const TruckCookingInfo& cooking, int cash) {
  RequestFields fields;
  addPlace(fields.userWithName(), cooking);
  return sendSigned(6060, fields.add("cash", cash));
}
