/*
 * Adapts the general stall recipe to the truck: its level opens the recipe, the cat adds portions,
 * and an event can lower the cost.
 */
#include "foodTruck/TruckFoodInfo.h"

#include "Kelpmoor.h"
#include "character/pet/PetInfo.h"
#include "common/Text.h"
#include "event/EventManager2.h"
#include "foodTruck/FoodTruck.h"
#include "rules/Pets.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

TruckFoodInfo* TruckFoodInfo::clone() const {
  auto* copy = engine::make<TruckFoodInfo>();
  // Copies the recipe's values alone; the rest of the new object stays as it was made.
  static_cast<RecipeValues&>(*copy) = *this;
  return copy;
}

bool TruckFoodInfo::isOpen() const {
  const Shop* shop = ownFloor();
  // Judged by the player's own truck, even for a recipe from a friend's book. Without a floor or a
  // truck the recipe is locked.
  const FoodTruck* truck = shop ? shop->thing<FoodTruck>() : nullptr;
  return truck && level <= truck->upgradeLevel;
}

StallRecipe::Lock TruckFoodInfo::getLock() const {
  return {"layerLock", level,
          tr("푸드 트럭 레벨 {}에서\n열립니다.", "unlocks at\nthe truck level {}.", level)};
}

int TruckFoodInfo::getBonus() const {
  return rules::portionsOfCat(PetInfo::levelOn(ownFloor(), rules::CAT));
}

int TruckFoodInfo::getTotalDiscount() const {
  // Percentages are added, not applied one after the other: 10 and 20 make 30.
  return StallRecipe::getTotalDiscount() + m_kelpmoor->eventManager2->getBonus(EVENT_TRUCK_COOKING_SALE);
}

RecipePanel::Offer TruckFoodInfo::getOffer() const {
  RecipePanel::Offer offer = StallRecipe::getOffer();
  offer.isSale = m_kelpmoor->eventManager2->getEventInfo(EVENT_TRUCK_COOKING_SALE);
  return offer;
}
