/*
 * Joins a vehicle on the road with an order that is packed in boxes, and gives both what is
 * particular to the second floor's electric car. RoadVehicle gets its road, levels, words and
 * trip; PackedOrder gets its boxes, customers, bonus and finds. The car keeps no delivery of its
 * own: time, pay, boxes and customer all stand in the restaurant's cafe record and are read from
 * there each time. The requests go through CarOrderManager.
 */
#include "carOrder/CarOrder.h"

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "carOrder/CarOrderManager.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "delivery/PackingPopup.h"
#include "effect/TextInfo.h"
#include "event/EventManager2.h"
#include "parts/PartDraw.h"
#include "rules/Delivery.h"
#include "rules/Upgrades.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/LevelTable.h"

namespace {

// The way back starts where the way out ends and finishes at the parked position, so the three
// have to be changed together.
const RoadVehicle::Road ROAD{
    .board = {1087, 856},
    .parked = {1236, 934},
    .away = {{1525, 789}, {3143, 1598}},
    .back = {{3143, 1598}, {1525, 789}, {1236, 934}},
    .picture = {0, 40},
};

constexpr LevelTable LEVELS(rules::CAR_PRICES);

constexpr CourierWords WORDS{
    .buy = {"2층 배달용 전기차를 구매하세요.", "Buy an electric car for the 2nd floor."},
    .upgrade = {"{}레벨로 업그레이드 하시겠어요?", "Upgrade the electric car to level {}?"},
    .complete = {"전기차 업그레이드 완료!", "Electric Car Upgrade Completed!"},
    .buyQuestion = {"전기차를 구매하는데\n{} 골드가 사용됩니다.", "Buy an electric car\nfor {} Gold?"},
    .upgradeQuestion = {"전기차를 업그레이드 하는데\n{} 골드가 사용됩니다.",
                        "Upgrade the electric car\nfor {} Gold?"},
    .delivering = {"전기차 배달 중", "Electric car delivering"},
    .finishNow = {"즉시 완료", "Get Electric car now."},
    .upgradeLater = {"업그레이드는 전기차가 도착하면 할 수 있습니다.",
                     "You can upgrade the electric car when it arrives."},
    .finishQuestion = {"{}가리비를 사용해서\n배달을 즉시 완료하시겠어요?",
                       "Get the electric car now\nwith {} viroru?"},
    .saveReason = SaveReason::CAR,
    .arrives = MapNews::CAR_ARRIVES,
    .balloon = "btnCar",
};

constexpr Words CUSTOMERS[rules::PACKED_CUSTOMERS] = {
    {"요스카 클럽 배달", "Delivery to the Yoska club"},
    {"요스카 호텔 배달", "Delivery to the Yoska hotel"},
    {"요스카 스튜디오 배달", "Delivery to the Yoska studio"},
    {"요스카 테마 파크 배달", "Delivery to the Yoska theme park"},
    {"디저트 페스티벌", "Delivery to the Dessert festival"},
    {"파티 케이터링", "Delivery to the Party catering"},
    {"홈쇼핑 납품", "Delivery to the Home shopping"},
    {"백화점 푸드코트 납품", "Delivery to the Department store food court"},
    {"프랜차이즈 매장 지원", "Delivery to a Franchise shop"},
};

constexpr Words NO_FOOD{"2층 전기차 배달은 {}개 이상 음식이 있어야 합니다.",
                        "There is not enough food on the 2nd floor for the electric car delivery."};

// Accepts a missing cafe as one without enough chefs. One chef is counted for each oven.
bool hasChefs(const Shop* cafe) {
  return cafe && std::ssize(cafe->ovenList) >= rules::CHEFS_FOR_CAR;
}

}  // namespace

// The base classes are set up here, one with the road and the start of the picture's name, the
// other with the choice of food, including what it says when there isn't enough.
CarOrder::CarOrder(Shop* shop)
    : RoadVehicle(shop, FrameOrder::CAR, TouchOrder::CAR, ROAD, "order/car_0"),
      PackedOrder(engine::make<FoodChoice>(1, &Option::carSortType, NO_FOOD)) {}

// --- Its levels ---

UpgradeItem CarOrder::getUpgradeItem() const {
  return {rules::UPGRADE_CAR, 0};
}

const UpgradeInfo* CarOrder::getLevelInfo(int level) const {
  return LEVELS.find(level);
}

int CarOrder::getCapacity(int level) const {
  return rules::carRoom(level);
}

const CourierWords& CarOrder::getWords() const {
  return WORDS;
}

// Only asked before the car is bought: chefs and grade both have to be there. The score is the
// best one, not the present one.
bool CarOrder::isOpen() const {
  const Restaurant& restaurant = *shop()->restaurant;
  return hasChefs(shop()->cafe()) && restaurant.cafeRecord().bestScore >= rules::SCORE_FOR_CAR;
}

void CarOrder::vehicleClicked() {
  // A car that was bought stays usable, even if there are fewer chefs later.
  if (upgradeLevel > 0 || isOpen()) return RoadVehicle::vehicleClicked();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const Shop* cafe = shop()->cafe();
  std::string text;
  if (!cafe) {
    text = tr("먼저 2층 계단을 수리하세요.", "You need to repair the stairs to the 2nd floor first.");
  } else if (shop()->restaurant->cafeRecord().bestScore >= rules::SCORE_FOR_CAR) {
    // The car isn't open here, so when the score is high enough it can only be the chefs that are
    // missing. In the same way, enough chefs in the next case leave only the grade, and the last
    // case lacks both.
    text = tr("2층 디저트 카페 요리사가 {}명 이상 있어야 합니다.",
              "You need to have at least {} chefs on the 2nd floor.", rules::CHEFS_FOR_CAR);
  } else if (hasChefs(cafe)) {
    text =
        tr("2층 디저트 카페 실버 등급이 필요합니다.", "You need to get the silver grade on the 2nd floor.");
  } else {
    text = tr("2층 디저트 카페 실버 등급을 얻고\n요리사가 {}명 이상 있어야 합니다.",
              "You need to get the silver grade and have at least {} chefs on the 2nd floor.",
              rules::CHEFS_FOR_CAR);
  }
  tell(tr("디저트 카페 전기차\n\n{}", "Dessert Cafe Electric Car\n\n{}", text));
}

// --- Its deliveries ---

// The second floor tells of them, which comes after the map.
bool CarOrder::isKnown() const {
  // A car at level 0 has no deliveries to wait for. Any other has to wait for the cafe, as before
  // that the record's zeros would look like a car without a trip.
  return upgradeLevel == 0 || shop()->cafe();
}

CarOrder::Trip CarOrder::getTrip() const {
  const CafeManager& record = shop()->restaurant->cafeRecord();
  return {record.carTime, record.carGold, record.carBonus};
}

// The counterpart of getTrip. It writes the same three fields, so a new one in Trip has to be
// added to both.
void CarOrder::setTrip(const Trip& trip) {
  CafeManager& record = shop()->restaurant->cafeRecord();
  record.carTime = trip.end;
  record.carGold = trip.gold;
  record.carBonus = trip.bonus;
}

std::int64_t CarOrder::getDeliverySeconds(int level) const {
  return rules::carSeconds(level);
}

void CarOrder::openOrder() {
  // The car is passed twice, since it is the vehicle and the order at once.
  openPopup<PackingPopup>(this, this);
}

// Ends a delivery early, for viroru.
Request* CarOrder::requestReturn(int viroru) const {
  return m_kelpmoor->carOrderManager->getCar2(viroru);
}

Request* CarOrder::requestPayment() const {
  return m_kelpmoor->carOrderManager->carEnd();
}

// Called with the trip over: the next order begins before its paper is shown, and the delivery is
// counted for the player.
void CarOrder::paid() {
  beginNext();
  showPaper(true);
  count(Action::COLLECT_CAR);
}

// --- Its order ---

std::vector<PackedOrder::Box> CarOrder::getBoxes() const {
  CafeManager& record = shop()->restaurant->cafeRecord();
  // One box is made from the same place in each of the four arrays, so these have to stay in step.
  return boxesOf(record.carFoodCategory, record.carFoodId, record.carFoodCnt, record.carFoodGold);
}

// Returns the record's own field, so whoever assigns to it changes the record, though the method
// is const.
int& CarOrder::getCustomerNumber() const {
  return shop()->restaurant->cafeRecord().carWhere;
}

std::span<const Words> CarOrder::getCustomers() const {
  return CUSTOMERS;
}

int CarOrder::getBonus() const {
  return m_kelpmoor->eventManager2->getBonus(EVENT_CAR);
}

PackedOrder::Find CarOrder::drawFind() const {
  // The find is one part for the pantry and experience that depends on the car's level.
  return {{.good = drawPart(rules::PANTRY_PART)}, rules::carExp(upgradeLevel)};
}

Request* CarOrder::requestBox(int box, bool usedStorage) const {
  // Sends the box as the record has it now, so the food has to be in it before this is called. The
  // number has to be that of an existing box, as it isn't checked here.
  return m_kelpmoor->carOrderManager->loadFood(box, getBoxes()[box], usedStorage);
}

Request* CarOrder::requestStart(const Find& find, int bonus, std::int64_t end) const {
  // The end goes before the bonus here, the other way round than in this method's own parameters.
  return m_kelpmoor->carOrderManager->carStart(find, end, bonus);
}

// --- On the map ---

float CarOrder::getSpeed() const {
  // Each level adds 2: a car of level 1 drives at 8, one of level 5 at 16.
  return 2.0F * static_cast<float>(upgradeLevel) + 6;
}

std::pair<std::string, float> CarOrder::getTravelIcon() const {
  constexpr float scale = 0.55F;
  // The map's own picture of the present level serves as the icon, made smaller.
  return {getPicture(upgradeLevel, false), scale};
}
