/*
 * Runs a restaurant's drone as a courier, from its broken state through repair and upgrades to
 * packed deliveries and the flight over the map. Levels and requests come from DroneManager, while
 * the trip and the boxes are kept in the owner's UserInfo. On the map two sprites take turns:
 * drawParked makes the standing one, startMoving swaps it for the flying one, and move advances
 * that frame by frame until left or arrived is called.
 */
#include "drone/Drone.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "delivery/PackingPopup.h"
#include "drone/DroneManager.h"
#include "drone/DroneParts.h"
#include "drone/DroneUpgrade.h"
#include "effect/TextInfo.h"
#include "grade/GradeQuestion.h"
#include "parts/PartDraw.h"
#include "rules/Delivery.h"
#include "rules/Upgrades.h"
#include "shop/MapPieces.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "user/UserInfo.h"

namespace {

constexpr engine::Vec2 PAD{1534, 679};
// The way from the pad is 1708.24 across and 854.21 up, almost exactly two to one. flyAway and
// flyHome rely on that slope, so moving this point or the pad off it makes the drone come down
// beside the pad.
constexpr engine::Vec2 FAR_AWAY{3242.24F, 1533.21F};
// At 2 a frame this takes 100 frames up and 100 down.
constexpr float HIGHEST = 200;
constexpr float CLIMBING = 2;              // in a frame
constexpr engine::Vec2 ON_GROUND{0, -25};  // the pad, from its place
constexpr engine::Vec2 STANDING{0, 5};     // the drone on it
constexpr float ABOVE_PAD = 20;            // what flies
constexpr int Z_PAD = 937;
constexpr int Z_DRONE = 938;
constexpr int Z_BALLOON = 939;

// upgradeQuestion gets the price as {0} and the level as {1}; the texts name the level first, so
// they need the numbers.
constexpr CourierWords WORDS{
    .buy = {"드론을 수리하시겠어요?", "Do you want to repair the drone?"},
    .upgrade = {"{}레벨로 업그레이드 하시겠어요?", "Upgrade the drone to level {}?"},
    .complete = {"드론 업그레이드 완료!", "Drone Upgrade Completed!"},
    .buyQuestion = {"드론을 수리하는데\n{} 가리비가 사용됩니다.", "Repair the drone\nfor {} Viroru?"},
    .upgradeQuestion =
        {"드론을 {1}레벨로 업그레이드하는데\n{0} 가리비가 사용됩니다.\n\n업그레이드 하시겠어요?",
         "Upgrade the drone\nto level {1}\nfor {0} Viroru?"},
    .delivering = {"드론 배달 중", "Drone delivering"},
    .finishNow = {"즉시 완료", "Get drone now"},
    .upgradeLater = {"업그레이드는 드론이 도착하면 할 수 있습니다.",
                     "You can upgrade the drone when it arrives."},
    .finishQuestion = {"{}가리비를 사용해서\n배달을 즉시 완료하시겠어요?", "Get drone now\nwith {} viroru?"},
    .saveReason = SaveReason::IN_PLAY,
    .arrives = MapNews::DRONE_ARRIVES,
    .balloon = "btnDrone",
};

constexpr Words CUSTOMERS[rules::PACKED_CUSTOMERS] = {
    {"요스카 고등학교 소풍", "Yoska high school picnic"},
    {"단체 관광객을 위한 파티", "Party for a group of tourists"},
    {"결혼식 피로연", "A wedding banquet"},
    {"홍수에 고립된 주민들을 위한 구호식량", "Relief foods for flood victims"},
    {"열심히 훈련 중인 군인들 점심", "Lunch for the trainees in an army camp"},
    {"최고의 비행기 기내식", "The best airline food"},
    {"급식 잘 나오는 게임 회사 식당", "Delicious lunch in a game company"},
    {"노인 분들을 위한 무료 급식소", "A soup kitchen for the elderly"},
    {"호화 유람선 저녁 식사", "Dinner on a luxury cruise ship"},
};

constexpr Words NO_FOOD{"드론 배달은 {}개 이상 음식이 있어야 합니다.",
                        "There is not enough food for the drone delivery."};

// Levels count from 1 and the table from 0. Level 0, the broken drone, and levels above the last
// give null, so callers have to expect it.
const DroneUpgradeInfo* infoOf(int level) {
  return m_kelpmoor->droneManager->getUpgradeInfo(level - 1);
}

}  // namespace

Drone::Drone(Shop* shop)
    : Courier(shop, FrameOrder::DRONE, TouchOrder::DRONE),
      PackedOrder(engine::make<FoodChoice>(0, &Option::droneSortType, NO_FOOD)) {}

// --- Its levels ---

UpgradeItem Drone::getUpgradeItem() const {
  return {rules::UPGRADE_DRONE, 0};
}

const UpgradeInfo* Drone::getLevelInfo(int level) const {
  return infoOf(level);
}

// Viroru first, then the same number of parts of each kind. A level that takes no parts costs
// viroru alone, and with no next level the price is empty.
std::vector<rules::Amount> Drone::getUpgradePrice() const {
  const DroneUpgradeInfo* next = infoOf(upgradeLevel + 1);
  if (!next) return {};
  std::vector<rules::Amount> price{{rules::VIRORU, next->cash}};
  for (int kind = 0; next->item > 0 && kind < rules::namesOf(rules::DRONE_PART).kinds; ++kind)
    price.push_back({rules::DRONE_PART + kind, next->item});
  return price;
}

const CourierWords& Drone::getWords() const {
  return WORDS;
}

bool Drone::isOpen() const {
  return hasGrade(rules::TIER_FOR_DRONE);
}

// Only the repair asks for the grade; from level 1 on a click leads straight to the upgrade popup.
void Drone::vehicleClicked() {
  if (upgradeLevel == 0 &&
      needsGrade(rules::TIER_FOR_DRONE,
                 "드론을 수리하려면\n스타 등급을 획득해야 합니다.\n\n현재 등급은 {} 입니다.",
                 "You need to get the star grade\nto repair the drone.\n\nYour current grade is {}."))
    return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<DroneUpgrade>(this);
}

// --- Its deliveries ---

Drone::Trip Drone::getTrip() const {
  const UserInfo& owner = *shop()->restaurant->owner;
  return {owner.droneTime, owner.droneGold, 0};
}

void Drone::setTrip(const Trip& trip) {
  UserInfo& owner = *shop()->restaurant->owner;
  owner.droneTime = trip.end;
  owner.droneGold = trip.gold;
}

// From minutes to seconds, in 64 bits from the start: a deliveryTime of 90 gives 5400. A level
// that does not exist takes 0.
std::int64_t Drone::getDeliverySeconds(int level) const {
  const DroneUpgradeInfo* info = infoOf(level);
  return info ? std::int64_t{60} * info->deliveryTime : 0;
}

int Drone::getCapacity(int level) const {
  return rules::droneRoom(level);
}

void Drone::openOrder() {
  openPopup<PackingPopup>(this, this);
}

Request* Drone::requestReturn(int viroru) const {
  return m_kelpmoor->droneManager->getDrone(viroru);
}

Request* Drone::requestPayment() const {
  return m_kelpmoor->droneManager->droneEnd();
}

// --- Its order ---

std::vector<PackedOrder::Box> Drone::getBoxes() const {
  UserInfo& owner = *shop()->restaurant->owner;
  return boxesOf(owner.droneFoodCategory, owner.droneFoodId, owner.droneFoodCnt, owner.droneFoodGold);
}

int& Drone::getCustomerNumber() const {
  return shop()->restaurant->owner->droneWhere;
}

std::span<const Words> Drone::getCustomers() const {
  return CUSTOMERS;
}

// A draw of 0 or 1 decides between a drone part and another find. When no drone part comes up,
// viroru take its place; the other branch tries a pantry part if the shop has a cafe, and falls
// back on a diamond. The luck sets the experience in both cases, so it is drawn before the choice.
PackedOrder::Find Drone::drawFind() const {
  const int luck = m_kelpmoor->qtUtil->getRandomCash();
  const bool isPart = QtUtil::MakeRand(0, 1) == 1;
  Reward found;
  if (isPart) {
    found.good = drawPart(rules::DRONE_PART);
    if (found.good == rules::NOTHING) found = {.good = rules::VIRORU, .count = rules::viroruOfLuck(luck)};
  } else {
    if (shop()->cafe()) found.good = drawPart(rules::PANTRY_PART);
    if (found.good == rules::NOTHING) found = {.good = rules::DIAMOND};
  }
  return {found, luck * rules::EXP_OF_LUCK};
}

// box counts from 0 and has to be below the number of boxes.
Request* Drone::requestBox(int box, bool usedStorage) const {
  return m_kelpmoor->droneManager->loadFood(box, getBoxes()[box], usedStorage);
}

Request* Drone::requestStart(const Find& find, int /*bonus*/, std::int64_t end) const {
  return m_kelpmoor->droneManager->droneStart(find, end);
}

// --- Looks ---

std::string Drone::getPicture(int level, bool onItsWay) const {
  return "drone/drone_" + std::to_string(level) + (onItsWay ? "_1.png" : "_0.png");
}

std::pair<std::string, float> Drone::getTravelIcon() const {
  constexpr float scale = 0.65F;
  if (upgradeLevel == 0) return {"ui/00COM/hammer.png", 1};
  return {getPicture(upgradeLevel, true), scale};
}

engine::Vec2 Drone::getPlace() const {
  return PAD;
}

void Drone::draw() {
  auto* pad = engine::create<engine::Sprite>(outdoors("drone/pad.png"));
  if (!pad) return;
  pad->setPosition(PAD + ON_GROUND);
  shop()->shopLayer()->addChild(pad, Z_PAD);
  auto* place = engine::create<engine::Node>();
  place->setPosition(PAD);
  shop()->shopLayer()->addChild(place, Z_BALLOON);
  // drawParked and startMoving move this node without testing it, so it is set before
  // Courier::draw.
  m_balloonPlace = place;
  openBalloon(place, {0, 0});
  Courier::draw();
  if (upgradeLevel == 0) drawParked();
}

void Drone::drawParked() {
  constexpr float overDrone = 40;
  if (m_parked) m_parked->removeFromParent();
  m_parked = engine::create<engine::Sprite>(outdoors(getPicture(upgradeLevel, false)));
  if (!m_parked) return;
  m_parked->setPosition(PAD + STANDING);
  shop()->shopLayer()->addChild(m_parked, Z_DRONE);
  m_balloonPlace->setPosition(PAD + engine::Vec2{0, overDrone});
  drawUpgradeIcon();
}

// Can be called again, as the old icon goes first. A new one appears only on a parked, repaired
// drone of the player's own restaurant that has a next level and the parts for it. The test for a
// next level has to come before next->item is read.
void Drone::drawUpgradeIcon() {
  if (m_upgradeIcon) m_upgradeIcon->removeFromParent();
  const DroneUpgradeInfo* next = infoOf(upgradeLevel + 1);
  if (!m_parked || upgradeLevel == 0 || !next || !shop()->restaurant->isOwn ||
      !hasParts(droneParts(), next->item))
    return;
  auto* icon = engine::create<engine::Sprite>("ui/00COM/upgrade.png");
  if (!icon) return;
  icon->setPosition(m_parked->size().width - 20, 24);
  // As a child of the standing drone it disappears together with it in startMoving.
  m_parked->addChild(icon);
  m_upgradeIcon = icon;
}

std::vector<Courier::Target> Drone::getTargets() const {
  return {{m_parked, PAD + STANDING, true}};
}

// --- Its flight ---

void Drone::startMoving() {
  const bool isLeaving = getState() == LEAVING;
  if (m_parked) m_parked->removeFromParent();
  m_balloonPlace->setPosition(PAD);
  m_position = isLeaving ? PAD : FAR_AWAY;
  m_altitude = isLeaving ? 0 : HIGHEST;
  m_flying = engine::create<engine::Sprite>(outdoors(getPicture(upgradeLevel, true)));
  if (m_flying) shop()->shopLayer()->addChild(m_flying, Z_DRONE);
  placeFlying();
}

void Drone::placeFlying() {
  // The altitude is added only to the drawn place; m_position stays on the ground, so that the way
  // over the map and the climb do not mix.
  if (m_flying) m_flying->setPosition(m_position + engine::Vec2{0, m_altitude + ABOVE_PAD});
}

void Drone::move() {
  // A level 3 drone moves 6 a frame and covers the 1708.24 to the side in 285 frames.
  const float speed = 2.0F * static_cast<float>(upgradeLevel);
  getState() == LEAVING ? flyAway(speed) : flyHome(speed);
  placeFlying();
}

// Half as fast up or down the map as to the side.
void Drone::flyAway(float speed) {
  if (m_altitude < HIGHEST) {
    m_altitude += CLIMBING;
  } else if (m_position.x < FAR_AWAY.x) {
    m_position = m_position + engine::Vec2{speed, speed / 2};
  } else {
    if (m_flying) m_flying->removeFromParent();
    left();
  }
}

void Drone::flyHome(float speed) {
  if (m_position.x > PAD.x) {
    // The last step is cut to what is left, so that the drone stops at the pad's x before it
    // sinks: with 3 left at a speed of 8 it moves 3 across and 1.5 down.
    const float step = std::min(speed, m_position.x - PAD.x);
    m_position = m_position - engine::Vec2{step, step / 2};
  } else if (m_altitude > 0) {
    m_altitude -= CLIMBING;
  } else {
    if (m_flying) m_flying->removeFromParent();
    arrived();
  }
}
