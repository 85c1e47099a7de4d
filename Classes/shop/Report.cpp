#include "shop/Report.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "character/server/ServerInfo.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/FoodInfo.h"
#include "deco/FoodTable.h"
#include "engine/node/Label.h"
#include "shop/MyShop.h"
#include "user/UserManager.h"

namespace {

UserInfo& player() {
  return *m_kelpmoor->userManager->userInfo;
}

}  // namespace

bool Report::init() {
  QtLayer::init();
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
      sales += sold * dish->getPrice(false);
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

void Report::open(MyShop* shop) {
  m_kelpmoor->pushBlackObject(this);
  engine::Node* root =
      engine::readLayout("ccb/shop/report.ccbi", engine::Bindings()
                                                     .member("labelSales", m_labelSales)
                                                     .member("labelTips", m_labelTips)
                                                     .member("labelCustomers", m_labelCustomers)
                                                     .member("labelFriendTips", m_labelFriendTips)
                                                     .member("labelCnt", m_labelCnt)
                                                     .member("labelWarning", m_labelWarning)
                                                     .member("labelConfirm", m_labelConfirm)
                                                     .member("labelComment1", m_labelComment1)
                                                     .member("labelComment3", m_labelComment3)
                                                     .member("labelComment4", m_labelComment4)
                                                     .member("labelComment5", m_labelComment5)
                                                     .selector("closeClicked", this, &Report::closeClicked));
  addLayout(root);
  drawTexts();
  drawNumbers(root);
  setEventListener(true);
  shop->addChild(this, Z_POPUP);
}

void Report::drawTexts() {
  setText(m_labelSales, "판매 금액", "Sales");
  setText(m_labelTips, "팁", "Tips");
  setText(m_labelCustomers, "손님 수", "Customers");
  setText(m_labelFriendTips, "친구 팁", "Tips from friends");
  setText(m_labelConfirm, "확인", "OK");
  setText(m_labelComment3, "매장 평판이 오르면", "Customers increase");
  setText(m_labelComment4, "손님이 증가해요.", "as you get more");
  setText(m_labelComment5, "", "reputation points.");

  const std::string guests = itoa(guestPerMin);
  const std::string gold = QtUtil::getDecimalFormat(totalGold());
  const std::string missing = itoa(offGuestCnt - chairCnt);
  setText(m_labelCnt, ("(" + guests + " 명 / 1분)").c_str(), ("(" + guests + " customers/min)").c_str());
  setText(m_labelComment1, ("매니저님이 없는 동안 " + gold + "골드를 벌었어요.").c_str(),
          ("You earned " + gold + " Gold while you were gone.").c_str());
  if (m_labelWarning) m_labelWarning->setVisible(offGuestCnt > chairCnt);
  setText(m_labelWarning, ("(사용할 수 있는 의자 " + missing + "개가 부족합니다.)").c_str(),
          ("(You need " + missing + " more available chairs.)").c_str());
}

void Report::drawNumbers(engine::Node* root) {
  constexpr NumberType plain = 0;
  constexpr NumberType bonus = 2;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const auto draw = [&](int x, int y, double value) {
    graphics.drawNumber(plain, engine::Align::Right, x, y, value, root);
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
      graphics.drawNumber(bonus, engine::Align::Right, 450, 475, static_cast<double>(bonusTip), root);
  graphics.drawNumber(plain, engine::Align::Right, 450 - width, 475,
                      QtUtil::getDecimalFormat(static_cast<double>(tip)) + "+", root);
}

void Report::closeClicked(engine::Object*, engine::ButtonEvent) {
  close();
  if (m_kelpmoor->myShop) m_kelpmoor->myShop->closeReport(totalGold());
}

void Report::backKeyClicked() {
  closeClicked(this, engine::ButtonEvent::ReleaseInside);
}
