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

namespace {

template <class Order>
void drawOrder(engine::Sprite* mark, const std::string& picture, const Order* order, const FoodInfo& food) {
  const int portions = order ? order->checkFood(&food) : 0;
  if (portions <= 0) return;
  m_kelpmoor->qtGraphics->setSprite(mark, picture + std::to_string(order->upgradeLevel) + ".png");
  drawMark(mark, portions);
}

}  // namespace

void drawMark(engine::Sprite* mark, int portions, float scale) {
  if (!mark || portions < 1) return;
  mark->setVisible(true);
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, static_cast<int>(mark->x()),
                                     static_cast<int>(mark->y()) - 12, portions, mark->parent(), scale);
}

void drawSalesMark(const FoodInfo& food, engine::Sprite* mark) {
  if (mark && food.floor == 0 && m_kelpmoor->frManager->checkWarFood(food.category, food.id))
    mark->setVisible(true);
}

void drawOrderMarks(const FoodInfo& food, engine::Sprite* boat, engine::Sprite* bike) {
  const Shop* shop = food.restaurant() ? food.restaurant()->scene() : nullptr;
  if (food.floor != 0 || !shop) return;
  drawOrder(boat, "cooking/boat_", shop->thing<BoatOrder>(), food);
  drawOrder(bike, "cooking/bike_", shop->thing<BikeOrder>(), food);
}
