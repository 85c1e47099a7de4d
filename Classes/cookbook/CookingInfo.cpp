/*
 * Prices a dish by its quantity through the shared rules; without an own restaurant, the finishing
 * price is that of floor 0.
 */
#include "cookbook/CookingInfo.h"

#include "rules/Cooking.h"
#include "rules/Prices.h"
#include "shop/Restaurant.h"

int CookingInfo::getInstant(int secondsLeft) const {
  const Restaurant* own = ownRestaurant();
  return static_cast<int>(rules::priceToFinishDish(own ? own->shownFloor : 0, secondsLeft, quantity));
}

int CookingInfo::getExp() const {
  return static_cast<int>(rules::expForServing(quantity));
}
