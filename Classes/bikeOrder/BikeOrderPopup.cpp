/*
 * Shows the order on the bike's board and sends the bike off with it. init copies the dishes from
 * the player's record, drawFood adds up their price, drawPayment shows it with the event's bonus,
 * and process follows the stock and enables the button. confirmClicked takes the food and asks the
 * server; bikeOrderStartCompleted then hands out the find, clears the order and lets the bike
 * depart. A dish's index in m_dishes also picks its layout nodes, so the list has to keep its
 * order once drawn.
 */
#include "bikeOrder/BikeOrderPopup.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "bikeOrder/BikeOrder.h"
#include "bikeOrder/BikeOrderManager.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "event/EventManager2.h"
#include "network/Request.h"
#include "parts/PartDraw.h"
#include "parts/PartTrade.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

namespace {

constexpr Words CUSTOMERS[rules::BIKE_CUSTOMERS] = {
    {"플라워 가든에서 주문", "Order from the pretty flower shop"},
    {"요스카 슈퍼마켓에서 주문", "Order from the funny Yoska Supermarket"},
    {"맛있는 빵집에서 주문", "Order from the yummy bakery shop"},
    {"늘푸른 학교에서 주문", "Order from the happy school"},
    {"요스카모카벨 카페에서 주문", "Order from the Yoska Mochavel cafe"},
    {"건설 현장에서 주문", "Order from the construction site"},
    {"싱싱한 생선 가게에서 주문", "Order from the fresh fish market"},
    {"잠실 야구장에서 주문", "Order from the baseball stadium"},
    {"동물 보호소에서 주문", "Order from the animal shelter"},
    {"고구마 농장에서 주문", "Order from the sweet potato farm"},
    {"오래된 책방에서 주문", "Order from the old bookstore"},
};

constexpr int MIDDLE = 540;
constexpr int DISH_WIDTH = 220;

}  // namespace

bool BikeOrderPopup::init(BikeOrder* bike) {
  if (!read("ccb/order/bike_order_popup.ccbi",
            engine::Bindings().selector("confirmClicked", this, &BikeOrderPopup::confirmClicked)))
    return false;
  m_bike = bike;
  const UserInfo& order = player();
  // order refers to the record itself, so the dishes drawn by this call are there for the lines
  // below, without waiting for the answer.
  if (order.bikeFoodCnt[0] == 0) bike->bikeOrderSet();
  // An order that already has dishes isn't drawn again, so its customer is unchecked until here;
  // the clamp keeps the index inside CUSTOMERS.
  const Words& customer = CUSTOMERS[std::clamp(order.bikeWhere, 0, rules::BIKE_CUSTOMERS - 1)];
  label("labelTitle")->setText(tr(customer.korean, customer.english));
  m_kelpmoor->qtGraphics->setSprite(sprite("sprBike"), bike->getPicture(bike->upgradeLevel, false));
  for (int i = 0; i < rules::BIKE_DISHES; ++i) {
    const FoodInfo* food = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(
        order.bikeChefId[i], order.bikeFoodId[i], 0);
    // Slots without portions or with an unknown dish are dropped, so the list may be shorter than
    // BIKE_DISHES, or empty.
    if (food && order.bikeFoodCnt[i] > 0) m_dishes.push_back({food, order.bikeFoodCnt[i]});
  }
  drawFood();
  drawPayment();
  process();
  return true;
}

void BikeOrderPopup::drawFood() {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int count = static_cast<int>(m_dishes.size());
  for (int i = 0; i < rules::BIKE_DISHES; ++i) {
    const std::string number = std::to_string(i + 1);
    engine::Node* layer = node("layerFood" + number);
    layer->setVisible(i < count);
    if (i >= count) continue;
    const Dish& dish = m_dishes[i];
    // Centres the dishes around MIDDLE: three stand at 320, 540 and 760, two at 430 and 650, a
    // single one at 540.
    layer->setX(static_cast<float>(MIDDLE + DISH_WIDTH * i - DISH_WIDTH * (count - 1) / 2));
    dish.food->drawSmallFood(0, 20, node("layerPlate" + number), true);
    label("labelFood" + number)->setText(dish.food->getName());
    graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 8, -62, dish.portions, layer);
    // Adds to m_total without resetting it, so drawFood may run only once, and before drawPayment.
    // drawPayment leaves the total alone and can be repeated when offers change.
    m_total += dish.portions * dish.food->getPrice();
  }
}

void BikeOrderPopup::drawPayment() {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  m_bonus = m_kelpmoor->eventManager2->getBonus(EVENT_BIKE);
  engine::Node* layer = node("layerPayment");
  layer->removeAllChildren();
  const int width =
      graphics.drawNumber(NumberType::LARGE_WHITE, engine::Align::Left, 260, 170, m_total, layer);
  // Multiplied in 64 bits so that a large total doesn't overflow, then rounded down: 1250 gold at
  // 15 percent give 187.
  const int tip = static_cast<int>(std::int64_t{m_total} * m_bonus / 100);
  if (tip > 0)
    graphics.drawNumber(NumberType::LARGE_ORANGE, engine::Align::Left, 270 + width, 170,
                        "+" + QtUtil::getDecimalFormat(tip), layer);
}

// Guests eat meanwhile, and chefs bring more.
void BikeOrderPopup::process() {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  // An order without dishes never counts as complete, so the button stays off.
  bool areAllThere = !m_dishes.empty();
  for (std::size_t i = 0; i < m_dishes.size(); ++i) {
    Dish& dish = m_dishes[i];
    const int stock = dish.food->getFoodCnt();
    const bool isThere = stock >= dish.portions;
    areAllThere = areAllThere && isThere;
    // Redraws a dish only when its stock has changed. The initial -1 makes the first pass draw
    // even a stock of 0.
    if (std::exchange(dish.stock, stock) == stock) continue;
    const std::string number = std::to_string(i + 1);
    node("sprCheck" + number)->setVisible(isThere);
    engine::Node* layer = node("layerStock" + number);
    layer->removeAllChildren();
    graphics.drawNumber(isThere ? NumberType::YELLOW : NumberType::RED, engine::Align::Right, -8, -62, stock,
                        layer);
  }
  button("btnConfirm")->setEnabled(areAllThere);
}

// --- It goes ---

Reward BikeOrderPopup::findOnTheWay(int luck) const {
  const auto part = [](rules::Good first) { return Reward{.good = drawPart(first)}; };
  const int chance = QtUtil::MakeRand(0, 99);
  Reward found;
  // One throw from 0 to 99 decides: 10 in 100 for a boat part, 15 for viroru, 20 for a diamond and
  // 20 for a store part, the last only if floor 1 exists.
  if (chance < 10) {
    found = part(rules::BOAT_PART);
  } else if (chance < 25) {
    found = {.good = rules::VIRORU, .count = rules::viroruOfLuck(m_kelpmoor->qtUtil->getRandomCash())};
  } else if (chance < 45) {
    found = {.good = rules::DIAMOND};
  } else if (chance < 65 && ownFloor(1)) {
    found = part(rules::STORE_PART);
  }
  // A throw of 65 or more, a store part without floor 1 and a part draw that gives NOTHING all end
  // as gold: luck 3 brings three times LEAST_BIKE_GOLD.
  if (found.good == rules::NOTHING) found = {.good = rules::GOLD, .count = luck * rules::LEAST_BIKE_GOLD};
  return found;
}

void BikeOrderPopup::confirmClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // The stock is read again, as it may have fallen since process last enabled the button.
  if (!m_bike || !std::ranges::all_of(
                     m_dishes, [](const Dish& dish) { return dish.food->getFoodCnt() >= dish.portions; }))
    return;
  bool usedStorage = false;
  for (const Dish& dish : m_dishes) {
    // A fresh flag for each dish, joined below, so that a later dish can't undo what an earlier
    // one has reported.
    bool outOfStorage = false;
    dish.food->fetchFood(dish.portions, outOfStorage);
    usedStorage = usedStorage || outOfStorage;
  }
  const int luck = QtUtil::MakeRand(1, rules::mostLuck(player().level));
  m_found = findOnTheWay(luck);
  m_exp = luck * rules::EXP_OF_LUCK;
  // offersChanged may alter m_bonus while the server answers; the bike departs with the bonus that
  // was sent.
  m_promised = m_bonus;
  askServer(m_kelpmoor->bikeOrderManager->bikeOrderStart(m_found, m_exp, m_total, m_bonus,
                                                         m_bike->getEndTime(), usedStorage),
            this, &BikeOrderPopup::bikeOrderStartCompleted);
}

void BikeOrderPopup::bikeOrderStartCompleted() {
  closeClicked();
  if (!m_bike) return;
  give(ownFloor(), {m_found, {.good = rules::EXP, .count = m_exp}},
       {.place = m_bike->getPlace(), .by = Giving::BANNER});
  // BikeOrder::paid draws the next order once this trip has been paid.
  m_kelpmoor->bikeOrderManager->clearOrder();
  count(Action::SEND_BIKE);
  m_bike->depart(m_total, m_promised);
}
