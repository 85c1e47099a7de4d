/*
 * Puts marks with portion counts on a dish's card. draw compares portions and picture with what it
 * last drew on that mark and touches the node only after a change; drawVehicles supplies both from
 * the boat's and the bike's orders.
 */
#include "cookbook/OrderMarks.h"

#include "Kelpmoor.h"
#include "bikeOrder/BikeOrder.h"
#include "boatOrder/BoatOrder.h"
#include "common/QtGraphics.h"
#include "cookbook/FoodInfo.h"
#include "engine/node/Sprite.h"
#include "franchise/FrManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

void OrderMarks::draw(engine::Sprite* mark, int portions, const std::string& picture, float scale) {
  constexpr int below = 12;  // the middle of the mark
  const std::pair drawn(portions, picture);
  // Stores the new pair and compares the old one in one step. A mark not seen before counts as 0
  // portions without a picture, so such a first call leaves the layout's mark alone.
  if (std::exchange(m_drawn[mark], drawn) == drawn) return;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  graphics.setSprite(mark, picture);
  mark->setVisible(portions > 0);
  mark->removeAllChildren();
  const engine::Size size = mark->size();
  graphics.drawNumber(NumberType::WHITE, engine::Align::Center, static_cast<int>(size.width / 2),
                      static_cast<int>(size.height / 2) - below, portions, mark, scale);
}

void OrderMarks::drawVehicles(const FoodInfo& food, engine::Sprite* boat, engine::Sprite* bike) {
  const Shop* shop = food.restaurant() ? food.restaurant()->scene() : nullptr;
  if (food.floor != 0 || !shop) return;
  const auto drawOrder = [&](engine::Sprite* mark, const std::string& picture, const auto* vehicle) {
    // A vehicle that isn't there counts as 0 portions, which hides its mark.
    const int portions = vehicle ? vehicle->checkFood(&food) : 0;
    draw(mark, portions, portions > 0 ? picture + std::to_string(vehicle->upgradeLevel) + ".png" : "");
  };
  drawOrder(boat, "cooking/boat_", shop->thing<BoatOrder>());
  drawOrder(bike, "cooking/bike_", shop->thing<BikeOrder>());
}

void OrderMarks::drawSale(const FoodInfo& food, engine::Sprite* mark) {
  mark->setVisible(food.floor == 0 && m_kelpmoor->frManager->checkWarFood(food.category, food.id));
}
