/*
 * Ties the delivery bike to the owner's record and to the requests of bikeOrderManager. The trip's
 * end, gold and bonus are kept in the owner's bike fields through getTrip and setTrip, not in this
 * object. The overrides supply what RoadVehicle needs of a bike: road, words, levels, times and
 * requests. A trip ends in paid, which empties the record before bikeOrderSet draws and stores the
 * next order.
 */
#include "bikeOrder/BikeOrder.h"

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "bikeOrder/BikeOrderManager.h"
#include "bikeOrder/BikeOrderPopup.h"
#include "cookbook/FoodInfo.h"
#include "effect/TextInfo.h"
#include "grade/GradeQuestion.h"
#include "network/Request.h"
#include "rules/Delivery.h"
#include "rules/Upgrades.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/LevelTable.h"
#include "user/UserManager.h"

namespace {

const RoadVehicle::Road ROAD{
    .board = {2384, 1135},
    .parked = {2235, 1246},
    .away = {{1526, 891}, {-54, 1681}},
    .back = {{3144, 1700}, {2235, 1246}},
    .picture = {},
};

constexpr LevelTable LEVELS(rules::BIKE_PRICES);

constexpr CourierWords WORDS{
    .buy = {"오토바이를 구매하고 배달소년을 고용하세요.", "Buy a bike and hire a delivery boy."},
    .upgrade = {"{}레벨로 업그레이드 하시겠어요?", "Upgrade the delivery bike to level {}?"},
    .complete = {"배달 오토바이 업그레이드 완료!", "Delivery Bike Upgrade Completed!"},
    .buyQuestion = {"배달 오토바이를 구매하는데\n{} 골드가 사용됩니다.",
                    "Buy the delivery bike\nfor {} Gold?"},
    .upgradeQuestion = {"배달 오토바이를 업그레이드 하는데\n{} 골드가 사용됩니다.",
                        "Upgrade the delivery bike\nfor {} Gold?"},
    .delivering = {"오토바이 배달 중", "Bike delivering"},
    .finishNow = {"즉시 완료", "Get Bike now"},
    .upgradeLater = {"업그레이드는 오토바이가 도착하면 할 수 있습니다.",
                     "You can upgrade the bike when it arrives."},
    .finishQuestion = {"{}가리비를 사용해서\n배달을 즉시 완료하시겠어요?", "Get bike now\nwith {} viroru?"},
    .saveReason = SaveReason::BIKE,
    .arrives = MapNews::BIKE_ARRIVES,
    .balloon = "btnBike",
};

}  // namespace

BikeOrder::BikeOrder(Shop* shop)
    : RoadVehicle(shop, FrameOrder::BIKE, TouchOrder::BIKE, ROAD, "order/bike_0") {}

// --- Its levels ---

UpgradeItem BikeOrder::getUpgradeItem() const {
  return {rules::UPGRADE_BIKE, 0};
}

const UpgradeInfo* BikeOrder::getLevelInfo(int level) const {
  return LEVELS.find(level);
}

const CourierWords& BikeOrder::getWords() const {
  return WORDS;
}

bool BikeOrder::isOpen() const {
  return hasGrade(rules::TIER_FOR_BIKE);
}

void BikeOrder::vehicleClicked() {
  // The grade is asked for only before the first purchase; a bike that is already there takes
  // clicks whatever the grade.
  if (upgradeLevel == 0 &&
      needsGrade(rules::TIER_FOR_BIKE,
                 "배달 오토바이를 사려면\n실버 등급을 획득해야 합니다.\n\n현재 등급은 {} 입니다.",
                 "You need to get the silver grade\nto buy the delivery bike.\n\nYour current grade is {}."))
    return;
  RoadVehicle::vehicleClicked();
}

// --- Its deliveries ---

BikeOrder::Trip BikeOrder::getTrip() const {
  const UserInfo& owner = *shop()->restaurant->owner;
  return {owner.bikeTime, owner.bikeGold, owner.bikeBonus};
}

void BikeOrder::setTrip(const Trip& trip) {
  UserInfo& owner = *shop()->restaurant->owner;
  owner.bikeTime = trip.end;
  owner.bikeGold = trip.gold;
  owner.bikeBonus = trip.bonus;
}

std::int64_t BikeOrder::getDeliverySeconds(int level) const {
  return rules::bikeSeconds(shop()->restaurant->owner->bikeWait, level);
}

int BikeOrder::checkFood(const FoodInfo* food) const {
  // The dishes on the board are wanted only while a bike stands there to take them.
  if (upgradeLevel == 0 || getState() != PARKED) return 0;
  const UserInfo& owner = *shop()->restaurant->owner;
  for (int i = 0; i < rules::BIKE_DISHES; ++i) {
    // A slot without portions is empty, whatever its ids say. drawOrder takes another chef for
    // each slot, so one match is enough.
    if (owner.bikeFoodCnt[i] > 0 && owner.bikeChefId[i] == food->category && owner.bikeFoodId[i] == food->id)
      return owner.bikeFoodCnt[i];
  }
  return 0;
}

void BikeOrder::openOrder() {
  openPopup<BikeOrderPopup>(this);
}

Request* BikeOrder::requestReturn(int viroru) const {
  return m_kelpmoor->bikeOrderManager->getBike(viroru);
}

Request* BikeOrder::requestPayment() const {
  return m_kelpmoor->bikeOrderManager->bikeOrderEnd();
}

void BikeOrder::paid() {
  // Has to come before bikeOrderSet: drawOrder leaves an order alone while its first slot has
  // portions, so the old one would be stored again.
  m_kelpmoor->bikeOrderManager->clearOrder();
  count(Action::COLLECT_BIKE);
  bikeOrderSet();
}

void BikeOrder::bikeOrderSet() {
  showPaper(true);
  // The order is drawn within this call, while the request is put together, so the record holds it
  // before the server answers. BikeOrderPopup::init relies on that.
  askServer(m_kelpmoor->bikeOrderManager->bikeOrderSet());
}

// --- On the map ---

std::pair<std::string, float> BikeOrder::getTravelIcon() const {
  constexpr float scale = 0.65F;
  return {getPicture(upgradeLevel, false), scale};
}
