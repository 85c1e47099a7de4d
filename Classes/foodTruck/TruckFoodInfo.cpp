#include "foodTruck/TruckFoodInfo.h"

#include "Kelpmoor.h"
#include "character/pet/PetInfo.h"
#include "common/QtGraphics.h"
#include "event/EventManager2.h"
#include "foodTruck/FoodTruck.h"
#include "rules/Cooking.h"
#include "rules/Pets.h"
#include "rules/Recipes.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

namespace {

const EventInfo2* runningSale() {
  return m_kelpmoor->eventManager2->getEventInfo(EVENT_TRUCK_COOKING_SALE);
}

void drawStanding(const std::string& picture, int x, int y, engine::Node* layer, float scale) {
  m_kelpmoor->qtGraphics->drawImage(picture, static_cast<float>(x), static_cast<float>(y), layer, scale,
                                    scale, {0.5F, 0});
}

}  // namespace

bool TruckFoodInfo::isOpen() const {
  const Shop* shop = ownFloor();
  const FoodTruck* truck = shop ? shop->thing<FoodTruck>() : nullptr;
  return truck && level <= truck->upgradeLevel;
}

// --- What a cooking takes and gives ---

int TruckFoodInfo::getBonus() {
  return rules::portionsOfCat(PetInfo::levelOn(ownFloor(), rules::CAT));
}

int TruckFoodInfo::getAddedQuantity() const {
  return rules::portionsOf(quantity, getBonus());
}

bool TruckFoodInfo::isSale() {
  return runningSale();
}

int TruckFoodInfo::getTotalDiscount() const {
  const EventInfo2* sale = runningSale();
  return rules::discountOfStars(grade) + (sale ? sale->discountRatio : 0);
}

int TruckFoodInfo::getTotalCost() const {
  return static_cast<int>(rules::costOfCooking(cost, getAddedQuantity(), getTotalDiscount()));
}

// --- Drawing ---

void TruckFoodInfo::drawFood(int x, int y, engine::Node* layer, float scale) const {
  drawStanding(getLargePicture(), x, y, layer, scale);
}

void TruckFoodInfo::drawSmallFood(int x, int y, engine::Node* layer) const {
  drawStanding(getSmallPicture(), x, y, layer, 1);
}
