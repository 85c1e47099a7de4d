#include "foodTruck/TruckFoodInfo.h"

#include "Kelpmoor.h"
#include "character/pet/PetInfo.h"
#include "common/Text.h"
#include "event/EventManager2.h"
#include "foodTruck/FoodTruck.h"
#include "rules/Cooking.h"
#include "rules/Pets.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

bool TruckFoodInfo::isOpen() const {
  const Shop* shop = ownFloor();
  const FoodTruck* truck = shop ? shop->thing<FoodTruck>() : nullptr;
  return truck && level <= truck->upgradeLevel;
}

StallRecipe::Lock TruckFoodInfo::getLock() const {
  return {"layerLock", level,
          tr("푸드 트럭 레벨 {}에서\n열립니다.", "unlocks at\nthe truck level {}.", level)};
}

RecipePanel::Offer TruckFoodInfo::getOffer() const {
  RecipePanel::Offer offer = StallRecipe::getOffer();
  if (const EventInfo2* sale = m_kelpmoor->eventManager2->getEventInfo(EVENT_TRUCK_COOKING_SALE)) {
    offer.isSale = true;
    offer.discount += sale->discountRatio;
  }
  offer.bonus = rules::portionsOfCat(PetInfo::levelOn(ownFloor(), rules::CAT));
  offer.portions = rules::portionsOf(quantity, offer.bonus);
  offer.cost = static_cast<int>(rules::costOfCooking(cost, offer.portions, offer.discount));
  return offer;
}
