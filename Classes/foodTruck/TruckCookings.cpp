/*
 * Connects the general stall with the truck's own recipes, server requests and slot counter. Place
 * 0 is the dish on the truck, and taking it away also stops the sale, which opens again once the
 * dish has been removed.
 */
#include "Kelpmoor.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "foodTruck/TruckCookingManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "social/FriendManager.h"
#include "user/SaveReason.h"
#include "user/UpgradeManager.h"
#include "user/UserManager.h"

namespace {

TruckCookingManager& server() {
  return *m_kelpmoor->truckCookingManager;
}

}  // namespace

TruckFoodInfo* FoodTruck::recipeOf(const Cooking& cooking) const {
  // A friend's truck has a book of its own, so the same foodId is looked up in the book of whoever
  // owns the restaurant.
  const bool isOwn = m_shop->restaurant->isOwn;
  const TruckCookBookInfoManager& book = isOwn ? *m_kelpmoor->userManager->truckCookBookInfoManager
                                               : *m_kelpmoor->friendManager->truckCookBookInfoManager;
  return book.getFoodInfo(cooking.foodId);
}

Request* FoodTruck::requestCooking(const TruckCookingInfo& dish, const RecipePanel::Offer& offer) {
  return server().CookingCreate(dish, offer.cost, offer.discount);
}

// --- Done ---

bool FoodTruck::isDone(const Cooking& cooking) const {
  // The dish behind the first keeps its old status when its time runs out, so the clock counts as
  // well. Selling is stricter: canSell wants the status itself.
  return Stall::isDone(cooking) || getTimeLeft(cooking) == 0;
}

Request* FoodTruck::requestCompletion(const TruckCookingInfo& dish, int cash, int potion) {
  return server().CookingComplete(dish, cash, potion);
}

Request* FoodTruck::reportCompletion(const TruckCookingInfo& dish) {
  return server().CookingCheckComplete(dish);
}

// --- Thrown away ---

void FoodTruck::removeCookingInfo(int place) {
  Stall::removeCookingInfo(place);
  // The hold belonged to the dish that is gone. If it stayed, canSell would refuse the next one.
  m_isClosing = false;
}

// What it has sold is the player's, so the server hears of that first.
Request* FoodTruck::requestRemoval(const Cooking& cooking, int refund) {
  // Only the dish at place 0 has guests waiting for it; removing the one behind it leaves the sale
  // alone.
  if (indexOf(&cooking) == 0) closeSale();
  // Must stay before CookingDelete, so that the save with the earned gold is sent first.
  if (player().getEarnGold(EARN_TRUCK) > 0) m_kelpmoor->userManager->updateShop(SaveReason::TRUCK_COOKING);
  return server().CookingDelete(static_cast<const TruckCookingInfo&>(cooking), refund);
}

// --- Its second place, and the boost ---

int& FoodTruck::boughtSlots() const {
  // A reference into the owner's record, so writing to it changes the owner's count.
  return m_shop->restaurant->owner->truckCookingSlot;
}

Request* FoodTruck::requestSlot() {
  return server().upgradeCookingSlot();
}

Request* FoodTruck::boost(int cash, int coupon, int diamond) {
  return engine::make<UpgradeManager>()->truckBoost(cash, coupon, diamond);
}
