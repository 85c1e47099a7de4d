/*
 * Works out what the restaurant sold while the player was away, books it, and shows the figures in
 * a popup. The work is done once, in init(): for each floor the time away is turned into guests,
 * the guests into portions taken off the tables, and the portions into sales and tips. show() and
 * totalGold() draw on what init() left in the two FloorSales and the gold fields, so init() has to
 * come first. Closing hands the total to the player's shop.
 */
#include "shop/Report.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/FoodInfo.h"
#include "deco/FoodTable.h"
#include "present/Attendance.h"
#include "rules/Sales.h"
#include "shop/MissingChairs.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "user/UserInfo.h"

namespace {

// Whole guests only: 7 a minute over 90 seconds are 630 / 60, so 10.
int guestsWithin(const FloorSales& floor, std::int64_t seconds) {
  return static_cast<int>(floor.guestPerMin * seconds / 60);
}

void sellPortions(const Shop& floor, FoodInfo& dish, int count, FloorSales& sold) {
  sold.sales += count * dish.getPrice();
  sold.orgSales += count * dish.price;
  sold.guestCnt += count;
  dish.quantity -= count;
  if (floor.number() == 0) {
    player().addFoodCnt(dish.category, dish.id, count);
  } else {
    sold.tip += std::int64_t{count} * rules::tipInCafe(dish.getPrice(), floor.manager->getUpgradeLevel());
  }
}

// The guests spread over the dishes, round by round, so that no table is emptied first.
void sell(const Shop& floor, const std::vector<FoodInfo*>& dishes, int guests, FloorSales& sold) {
  int left = 1;
  while (guests >= 1 && left != 0) {
    left = 0;
    // The extra one keeps the share above zero when there are fewer guests than dishes. With 10
    // guests and dishes of 2, 3 and 20 free portions the share is 4, so 2, 3 and 4 go; the last
    // guest takes one of the third dish in a second round.
    const int perDish = guests / static_cast<int>(dishes.size()) + 1;
    for (FoodInfo* dish : dishes) {
      const int count = std::min({dish->getFreeQuantity(), perDish, guests});
      if (count <= 0) continue;
      sellPortions(floor, *dish, count, sold);
      guests -= count;
      // Stays 0 in a round that sold nothing or sold everything out, which ends the loop though
      // guests remain.
      left += dish->getFreeQuantity();
    }
  }
}

}  // namespace

bool Report::init() {
  friendTip = std::int64_t{player().cashierGold[0]} + player().cashierGold[1];
  checkKitchen(*ownFloor());
  if (const Shop* above = ownFloor(1)) checkCafe(*above);
  return true;
}

int Report::totalGold() const {
  return static_cast<int>(kitchen.sales + kitchen.tip + bonusTip + cafe.sales + cafe.tip + friendTip);
}

// --- What was sold ---

FloorSales Report::checkSales(const Shop& floor) {
  constexpr std::int64_t shortest = 60;
  // With getGuestCnt() at 25 and 9 chairs, 12 would come and 9 a minute are served.
  FloorSales sold{.offGuestCnt = floor.getGuestCnt() / 2, .chairCnt = floor.getValidChairCnt()};
  sold.guestPerMin = std::min(sold.offGuestCnt, sold.chairCnt);
  if (player().duration < shortest) return sold;
  std::vector<FoodInfo*> dishes;
  for (const auto& table : floor.foodTableList)
    if (table->food && !table->noPath) dishes.push_back(table->food);
  if (!dishes.empty()) sell(floor, dishes, guestsWithin(sold, player().duration), sold);
  return sold;
}

// An untrained server brings five percent of the sales, each level one more; the average counts.
void Report::checkKitchen(const Shop& floor) {
  kitchen = checkSales(floor);
  // Fewer guests served than the time allowed means that the food ran out: 45 portions at 9 a
  // minute lasted 300 seconds. Somebody was served, so guestPerMin isn't 0 here.
  if (kitchen.guestCnt > 0 && kitchen.guestCnt < guestsWithin(kitchen, player().duration))
    sellTime = std::int64_t{kitchen.guestCnt} * 60 / kitchen.guestPerMin;
  // In thousandths of the sales: servers of level 0 and 3 give 50 and 80, on average 65, so sales
  // of 2000 bring a tip of 130. Without servers there is none.
  int rate = 0;
  for (const auto& server : floor.serverList) rate += server->getUpgradeLevel() * 10 + 50;
  if (!floor.serverList.empty()) rate /= static_cast<int>(floor.serverList.size());
  kitchen.tip = static_cast<std::int64_t>(static_cast<double>(kitchen.sales) * rate / 1000);
  bonusTip = kitchen.tip * std::max(floor.getTipBonus(), 0) / 100;
  player().earnGold(EARN_FOOD, kitchen.sales);
  player().earnGold(EARN_FOOD_BASE, kitchen.orgSales);
  player().earnGold(EARN_TIP, static_cast<int>(kitchen.tip));
  player().earnGold(EARN_TIP, static_cast<int>(bonusTip));
}

void Report::checkCafe(const Shop& floor) {
  cafe = checkSales(floor);
  if (cafe.sales < 1) return;
  player().earnGold(EARN_FOOD_2, cafe.sales);
  player().earnGold(EARN_FOOD_BASE_2, cafe.orgSales);
  player().earnGold(EARN_TIP_2, static_cast<int>(cafe.tip));
}

// --- The popup ---

bool Report::holdsBack(int z) {
  return (z >= Z_POPUP && openedPopup<Report>()) || (z == Z_POPUP && openedPopup<Attendance>());
}

void Report::show(engine::Node* over) {
  // Set first, as it decides which layout is read and which nodes the drawing may ask for.
  m_hasCafe = ownFloor(1);
  if (!read(m_hasCafe ? "ccb/shop/report2.ccbi" : "ccb/shop/report.ccbi")) return;
  drawTexts();
  drawNumbers();
  process();
  Popup::show(over);
}

// The server is still being told of what has ended while the player was away.
void Report::process() {
  drawReputation("layerSp", 0);
  if (m_hasCafe) drawReputation("layerSp2", 1);
}

void Report::drawReputation(const char* column, int floor) {
  const int points = ownRestaurant()->specialPoint(floor);
  // The stored value starts at -1, so that a reputation of 0 is drawn the first time, too; later
  // calls with the same points leave the digits alone.
  if (std::exchange(m_reputation[floor], points) == points) return;
  node(column)->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Right, 0, 0, points, node(column));
}

void Report::drawTexts() const {
  const auto tellGuests = [this](const char* name, const FloorSales& floor) {
    label(name)->setText(tr("({} 명 / 1분)", "({} customer{s}/min)", floor.guestPerMin));
  };
  tellGuests("labelCnt", kitchen);
  label("labelComment1")
      ->setText(tr("매니저님이 없는 동안 {}골드를 벌었어요.", "You earned {} Gold while you were gone.",
                   totalGold()));
  if (m_hasCafe) return tellGuests("labelCnt2", cafe);
  label("labelWarning")->setVisible(kitchen.offGuestCnt > kitchen.chairCnt);
  label("labelWarning")
      ->setText("(" + tellMissingChairs(*ownFloor(), kitchen.offGuestCnt - kitchen.chairCnt) + ")");
}

// Each column has its rows below each other, right-aligned.
void Report::drawNumbers() const {
  constexpr int row = -70;
  const auto draw = [this](const char* column, int number, double value) {
    m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Right, 0, number * row, value,
                                       node(column));
  };
  draw("layerKitchen", 0, kitchen.sales);
  drawTips(1 * row);
  draw("layerKitchen", 2, kitchen.guestCnt);
  draw("layerKitchen", 3, static_cast<double>(friendTip));
  if (!m_hasCafe) return;
  draw("layerCafe", 0, cafe.sales);
  draw("layerCafe", 1, static_cast<double>(cafe.tip));
  draw("layerCafe", 2, cafe.guestCnt);
}

void Report::drawTips(int y) const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* column = node("layerKitchen");
  const std::string tips = QtUtil::getDecimalFormat(static_cast<double>(kitchen.tip));
  if (ownFloor()->getTipBonus() == 0) {
    graphics.drawNumber(NumberType::WHITE, engine::Align::Right, 0, y, tips, column);
    return;
  }
  // The bonus is drawn first, at the right edge, because its width tells how far left the rest
  // must start: 130 with a bonus of 26 reads 130+26.
  const int width = graphics.drawNumber(NumberType::YELLOW, engine::Align::Right, 0, y,
                                        static_cast<double>(bonusTip), column);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Right, -width, y, tips + "+", column);
}

void Report::closeClicked() {
  close();
  if (m_kelpmoor->myShop) m_kelpmoor->myShop->closeReport(totalGold());
}
