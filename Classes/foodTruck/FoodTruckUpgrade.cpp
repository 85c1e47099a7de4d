/*
 * Draws what the truck's next level brings and costs, and starts the upgrade once the player has
 * the parts. drawUpgrade sets up the whole screen from the truck's level and whether an upgrade
 * runs, while drawPartsInfo renews just the parts numbers, also on behalf of the popup that sells
 * missing parts. At the highest level there is no next step, so the code that looks one up must
 * not be reached then.
 */
#include "foodTruck/FoodTruckUpgrade.h"

#include "Kelpmoor.h"
#include "collection/CollectionShop.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/FoodTruckManager.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "foodTruck/TruckParts.h"
#include "parts/PartsPopup.h"
#include "user/SaveReason.h"
#include "user/UserManager.h"

namespace {

// How long a customer waits at the truck, by its level.
constexpr const char* WAITING_TIMES[] = {"", "5.0s", "4.5s", "4.0s", "3.5s", "3.0s", "2.5s"};

}  // namespace

bool FoodTruckUpgrade::init(FoodTruck* truck) {
  return read("ccb/food_truck/food_truck_upgrade.ccbi", truck,
              engine::Bindings()
                  .selector("infoClicked", this, &FoodTruckUpgrade::infoClicked)
                  .selector("buyPartsClicked", this, &FoodTruckUpgrade::buyPartsClicked));
}

void FoodTruckUpgrade::drawUpgrade() {
  const int level = thing()->upgradeLevel;
  // Null for the level above means that there is nothing left to build.
  const bool isHighest = !thing()->getLevelInfo(level + 1);
  label("labelTitle")
      ->setText(isHighest ? tr("푸드 트럭 업그레이드 완료!", "Food Truck Upgrade Completed!")
                : isRunning() ? tr("{}레벨로 업그레이드 중", "Food truck upgrading to level {}", level + 1)
                              : tr("{}레벨로 업그레이드 하시겠어요?", "Upgrade the food truck to level {}?",
                                   level + 1));
  // Picture and number show the level to come, or the present one when it is the highest.
  const int shown = isHighest ? level : level + 1;
  m_kelpmoor->qtGraphics->setSprite(sprite("sprTruck"), FoodTruck::getPicture(shown));
  // The number is added as a new node, so without this a redraw would put it on top of the old
  // one.
  node("layerLevel")->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 0, 0, shown, node("layerLevel"));
  drawSp();
  node("layerMenu")->setVisible(!isHighest);
  node("labelWaitingTime2")->setVisible(isHighest);
  // Skipped at the highest level, where drawNews would read a waiting time beyond the truck's
  // levels.
  if (!isHighest) drawNews(level);
  // The parts of the last level are paid, and nobody needs more of them.
  node("layerParts")->setVisible(thing()->getLevelInfo(level + (isRunning() ? 2 : 1)));
  // Without the parts panel the layer moves by 60.
  node("layerNext")->setY(node("layerParts")->isVisible() ? 0 : -60);
  if (node("layerParts")->isVisible()) drawPartsInfo();
}

// What comes with the level after that one.
void FoodTruckUpgrade::drawNews(int level) const {
  constexpr int beside = 34;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const TruckCookBookInfoManager& book = *m_kelpmoor->userManager->truckCookBookInfoManager;
  // Each level opens two dishes, numbered from 0: the step from level 3 to 4 shows dishes 6 and 7.
  // A place stays empty if the book has no such dish.
  for (const auto& [place, dish] : {std::pair("layerDish1", 2 * level), {"layerDish2", 2 * level + 1}}) {
    node(place)->removeAllChildren();
    if (const TruckFoodInfo* food = book.getFoodInfo(dish)) food->drawFood(0, 0, node(place), 0.3F);
  }
  engine::Node* times = node("layerWaitingTime");
  times->removeAllChildren();
  // The present time goes on the left and the coming one on the right: from level 3 that is 4.0s
  // and 3.5s. Level + 1 must lie within WAITING_TIMES, so a new truck level needs an entry there
  // too.
  graphics.drawNumber(NumberType::WHITE, engine::Align::Right, -beside, 0, WAITING_TIMES[level], times);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, beside, 0, WAITING_TIMES[level + 1], times);
}

// The table counts a step by the level it starts from, so the present level gives the price of the
// next one. There is no such entry at the highest level, so call this only while another level
// follows.
int FoodTruckUpgrade::partsNeeded() const {
  return m_kelpmoor->foodTruckManager->getUpgradeInfo(thing()->upgradeLevel)->item;
}

// Those of an upgrade that runs are gone already.
void FoodTruckUpgrade::drawPartsInfo() {
  drawPartsHeld(truckParts(), isRunning() ? 0 : partsNeeded(), node("layerPartsNumber"));
}

void FoodTruckUpgrade::goldClicked() {
  // If parts are missing, the popup opens in place of the gold question and the upgrade does not
  // start. It gets drawPartsInfo as its callback, so that the numbers on this screen can follow a
  // purchase.
  if (!hasParts(truckParts(), partsNeeded())) {
    m_kelpmoor->qtUtil->playEffect("pop_out");
    openPopupOver<PartsPopup>(this, truckParts(), missingForTruck(partsNeeded()),
                              engine::Callback<>(this, &FoodTruckUpgrade::drawPartsInfo));
    return;
  }
  thing()->startUpgrade(
      tr("푸드 트럭을 {}레벨로 업그레이드하는데\n{}골드가 사용됩니다.\n\n업그레이드 하시겠어요?",
         "Upgrade the food truck\nto level {}\nfor {} Gold?", thing()->upgradeLevel + 1,
         thing()->getUpgradePrice().front().count),
      SaveReason::TRUCK);
}

void FoodTruckUpgrade::buyPartsClicked() {
  showParts(this, rules::TRUCK_PART);
}

void FoodTruckUpgrade::infoClicked() {
  tell(
      tr("푸드 트럭 부품\n\n푸드 트럭 부품은 트럭 요리 판매를 완료하거나 내 매장을 청소하거나 또는 테이크 "
         "아웃 손님한테서 얻을 수 있다.\n푸드 트럭 부품은 푸드 트럭을 업그레이드 할 때 사용된다.",
         "Food Truck Parts\n\nYou can collect them by completing the truck food selling, cleaning your "
         "shop, or serving takeout to customers.\nYou can use them to upgrade the food truck."));
}
