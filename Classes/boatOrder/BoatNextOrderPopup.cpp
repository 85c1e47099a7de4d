/*
 * Shows what the next boat will take, with the stock of each dish and the time left, and sells its
 * arrival for now. init draws the dishes once, while process redraws the numbers when the stock or
 * the remaining second has changed. The popup closes itself as soon as the boat's state is no
 * longer AWAY, which is also how it ends after a purchase, when the boat sails in.
 */
#include "boatOrder/BoatNextOrderPopup.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "boatOrder/BoatOrder.h"
#include "boatOrder/BoatOrderManager.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/FoodInfo.h"
#include "rules/Prices.h"
#include "user/Payment.h"

namespace {

// The rows stand 210 apart, the first three at 225, 435 and 645.
constexpr int middleOf(int row) {
  return 225 + 210 * row;
}

}  // namespace

bool BoatNextOrderPopup::init(BoatOrder* boat) {
  if (!read("ccb/order/boat_next_order_popup.ccbi",
            engine::Bindings().selector("cashClicked", this, &BoatNextOrderPopup::cashClicked)))
    return false;
  m_boat = boat;
  for (int row = 0; row < rules::BOAT_ROWS; ++row) drawFood(row);
  process();
  return true;
}

void BoatNextOrderPopup::drawFood(int row) const {
  const FoodInfo* food = m_boat->getFoodInfo(row);
  if (!food) return;
  food->drawSmallFood(middleOf(row), 390, node("layerFood"), true);
  label("labelFood" + std::to_string(row + 1))->setText(food->getName());
}

// What there is of each dish, and how much all boxes of the row take. Guests eat, and ovens cook.
void BoatNextOrderPopup::drawStock() {
  constexpr int y = 282;
  std::vector<int> stock;
  for (int row = 0; row < rules::BOAT_ROWS; ++row)
    if (const FoodInfo* food = m_boat->getFoodInfo(row)) stock.push_back(food->getFoodCnt());
  if (m_stock == stock) return;
  m_stock = stock;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* layer = node("layerStock");
  layer->removeAllChildren();
  for (int row = 0; row < std::ssize(stock); ++row) {
    const int x = middleOf(row);
    // cnt is for a single box, so the row needs it once for each of its boxes.
    const int needed = m_kelpmoor->boatOrderManager->visit.rows[row].cnt * rules::BOAT_BOXES;
    graphics.drawNumber(stock[row] < needed ? NumberType::RED : NumberType::YELLOW, engine::Align::Right,
                        x - 8, y, stock[row], layer, 0.9F);
    graphics.drawNumber(NumberType::WHITE, engine::Align::Left, x + 8, y, needed, layer, 0.9F);
  }
}

void BoatNextOrderPopup::process() {
  if (!m_boat || m_boat->getState() != BoatOrder::AWAY) return closeClicked();
  drawStock();
  // The boat gives -1 for a time that is past, the same as the initial m_left; cut to 0, it still
  // gets drawn on the first pass.
  const int left = std::max(m_boat->getArrivalRemain(), 0);
  if (std::exchange(m_left, left) == left) return;
  // An upgrade may have ended since.
  m_kelpmoor->qtGraphics->setSprite(sprite("sprBoat"), BoatOrder::pictureOf(m_boat->upgradeLevel));
  // Never below 1, so the last seconds aren't free.
  m_price = std::max(static_cast<int>(rules::priceToFinishUpgrade(left)), 1);
  engine::Node* numbers = node("layerNumber");
  numbers->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 440, 160,
                                     m_kelpmoor->qtUtil->getRemainTime(left), numbers, 1.2F);
  m_kelpmoor->qtGraphics->drawNumber(NumberType::LARGE_WHITE, 800, m_price, numbers, {}, sprite("sprCash"));
}

void BoatNextOrderPopup::cashClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (!m_boat) return;
  // The price is captured by value, so the request carries the one the player was asked about
  // although process goes on lowering m_price. The answer goes to the boat, as this popup may have
  // closed by then.
  buy({.price = {{rules::VIRORU, m_price}},
       .question =
           tr("{}가리비를 사용해서\n보트를 지금 부르시겠어요?", "Get boat now\nwith {} viroru?", m_price),
       .request = [price = m_price] { return m_kelpmoor->boatOrderManager->getBoat(price); }},
      m_boat.get(), &BoatOrder::getBoat);
}
