#include "shop/Report.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "character/server/ServerInfo.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/FoodInfo.h"
#include "deco/FoodTable.h"
#include "shop/MyShop.h"
#include "user/UserManager.h"

namespace {

UserInfo& player() {
  return *m_kelpmoor->userManager->userInfo;
}

}  // namespace

bool Report::init() {
  friendTip = std::int64_t{player().cashierGold[0]} + player().cashierGold[1];
  checkSales(m_kelpmoor->myShop);
  player().earnGold(EARN_FOOD, sales);
  player().earnGold(EARN_FOOD_BASE, orgSales);
  player().earnGold(EARN_TIP, static_cast<int>(tip));
  player().earnGold(EARN_TIP, static_cast<int>(bonusTip));
  return true;
}

int Report::totalGold() const {
  return static_cast<int>(sales + tip + bonusTip + friendTip);
}

// --- What was sold ---

void Report::checkSales(MyShop* shop) {
  offGuestCnt = m_kelpmoor->qtUtil->getOfflineGuestCnt();
  chairCnt = shop->getValidChairCnt();
  guestPerMin = std::min(offGuestCnt, chairCnt);

  constexpr std::int64_t shortest = 60;
  const std::int64_t away = player().duration;
  if (away < shortest) return;
  std::vector<FoodInfo*> dishes;
  int stock = 0;
  for (const auto& table : shop->foodTableList) {
    if (!table->food || table->noPath) continue;
    dishes.push_back(table->food);
    stock += table->food->getFreeQuantity();
  }
  if (stock > 0 && guestPerMin >= 1) sell(dishes, away);
  if (sales != 0 || friendTip != 0) addTips(shop);
}

// The guests spread over the dishes, round by round, so that no table is emptied first.
void Report::sell(const std::vector<FoodInfo*>& dishes, std::int64_t seconds) {
  const int guests = static_cast<int>(guestPerMin * seconds / 60);
  int remaining = guests;
  int left = 1;
  while (remaining >= 1 && left != 0) {
    left = 0;
    const int perDish = remaining / static_cast<int>(dishes.size()) + 1;
    for (FoodInfo* dish : dishes) {
      const int sold = std::min({dish->getFreeQuantity(), perDish, remaining});
      if (sold <= 0) continue;
      sales += sold * dish->getPrice();
      orgSales += sold * dish->price;
      guestCnt += sold;
      dish->quantity -= sold;
      player().addFoodCnt(dish->category, dish->id, sold);
      remaining -= sold;
      left += dish->getFreeQuantity();
    }
  }
  if (remaining >= 1) sellTime = std::int64_t{guests - remaining} * 60 / guestPerMin;
}

// An untrained server brings five percent of the sales, each level one more; the average counts.
void Report::addTips(MyShop* shop) {
  int rate = 0;
  for (const auto& server : shop->serverList) rate += server->getUpgradeLevel() * 10 + 50;
  if (!shop->serverList.empty()) rate /= static_cast<int>(shop->serverList.size());
  tip = static_cast<std::int64_t>(static_cast<double>(sales) * rate / 1000);
  bonusTip = tip * std::max(shop->getTipBonus(), 0) / 100;
}

// --- The popup ---

void Report::show(engine::Node* over) {
  if (!read("ccb/shop/report.ccbi")) return;
  drawTexts();
  drawNumbers();
  Popup::show(over);
}

void Report::drawTexts() const {
  label("labelCnt")->setText(tr("({} 명 / 1분)", "({} customers/min)", guestPerMin));
  label("labelComment1")
      ->setText(tr("매니저님이 없는 동안 {}골드를 벌었어요.", "You earned {} Gold while you were gone.",
                   totalGold()));
  label("labelWarning")->setVisible(offGuestCnt > chairCnt);
  label("labelWarning")
      ->setText(tr("(사용할 수 있는 의자 {}개가 부족합니다.)", "(You need {} more available chairs.)",
                   offGuestCnt - chairCnt));
}

void Report::drawNumbers() const {
  constexpr NumberType plain = 0;
  constexpr NumberType bonus = 2;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const auto draw = [&](int x, int y, double value) {
    graphics.drawNumber(plain, engine::Align::Right, x, y, value, root());
  };
  draw(450, 545, sales);
  draw(450, 405, guestCnt);
  draw(450, 335, static_cast<double>(friendTip));
  draw(740, 545, player().getSpecialPoint());
  if (m_kelpmoor->myShop->getTipBonus() == 0) {
    draw(450, 475, static_cast<double>(tip));
    return;
  }
  const int width =
      graphics.drawNumber(bonus, engine::Align::Right, 450, 475, static_cast<double>(bonusTip), root());
  graphics.drawNumber(plain, engine::Align::Right, 450 - width, 475,
                      QtUtil::getDecimalFormat(static_cast<double>(tip)) + "+", root());
}

void Report::closeClicked() {
  close();
  if (m_kelpmoor->myShop) m_kelpmoor->myShop->closeReport(totalGold());
}
