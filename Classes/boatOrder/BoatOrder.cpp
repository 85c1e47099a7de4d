/*
 * Runs the boat and its dock: the boat sails in, takes its load while docked, leaves, and is away
 * until the next arrival. process drives this by comparing the arrival and departure times in
 * boatOrderManager's visit with the server's clock; m_state and m_way say where the boat is on the
 * map. The visit has to be fetched through getBoatOrderInfo first, and an arrival time of 0 holds
 * everything back. In somebody else's restaurant the boat is only drawn, without balloons or
 * progress.
 */
#include "boatOrder/BoatOrder.h"

#include <algorithm>
#include <bit>

#include "Kelpmoor.h"
#include "boatOrder/BoatNextOrderPopup.h"
#include "boatOrder/BoatOrderManager.h"
#include "boatOrder/BoatOrderPopup.h"
#include "boatOrder/BoatUpgrade.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "effect/TextInfo.h"
#include "engine/Host.h"
#include "engine/node/Layout.h"
#include "engine/system/Scheduler.h"
#include "grade/GradeQuestion.h"
#include "network/Request.h"
#include "rules/Upgrades.h"
#include "shop/MapPieces.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "user/LevelTable.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

using engine::Vec2;

namespace {

constexpr LevelTable LEVELS(rules::BOAT_PRICES);

constexpr Vec2 DOCK{1041, 670};
constexpr Vec2 BERTH{834.4F, 469.35F};
constexpr float HIGHER_BERTH = 95;          // the largest boat's
constexpr Vec2 HORIZON{1385.7F, -692.85F};  // from there it comes to its berth
constexpr Vec2 STEP{-2, 1};
constexpr float OUT_OF_SIGHT = -1044.4F;

constexpr int Z_DOCK = 932;
constexpr int Z_BOAT = 934;
constexpr float PRESSED = 1.1F;

constexpr const char* HAMMER = "ui/00COM/hammer.png";

// From the promenade out to the boat. Around it the map is panned.
bool isOnPier(Vec2 finger) {
  // The map lies at a slant of two to one, so half of x minus or plus y gives the distances along
  // the shore and away from it. A finger at {-10, -80} from the dock becomes {75, -85}, on the
  // pier; {0, 100} becomes {-100, 100}, off it.
  constexpr engine::Rect pier{45, -260, 100, 260};  // along the shore and away from it
  return pier.contains({finger.x / 2 - finger.y, finger.x / 2 + finger.y});
}

int secondsUntil(double time) {
  // However long ago the time was, the result stops at -1. Fractions are cut off, so 0.9 seconds
  // still to go already count as 0.
  return static_cast<int>(std::max(time - m_kelpmoor->userManager->getServerTimeSecs(), -1.0));
}

}  // namespace

BoatOrder::BoatOrder(Shop* shop) : MapThing(FrameOrder::BOAT, TouchOrder::BOAT), m_shop(shop) {}

// --- Its visits ---

BoatVisit& BoatOrder::visit() {
  return m_kelpmoor->boatOrderManager->visit;
}

int BoatOrder::getArrivalRemain() const {
  return secondsUntil(visit().arrivalTime);
}

int BoatOrder::getDepartureRemain() const {
  return secondsUntil(visit().departureTime);
}

const FoodInfo* BoatOrder::getFoodInfo(int row) const {
  const BoatVisit::Row& ordered = visit().rows[row];
  return m_shop->restaurant->recipes->getFoodInfoById(ordered.chefId, ordered.foodId, 0);
}

int BoatOrder::checkFood(const FoodInfo* food) const {
  // The boat's state isn't asked, so the dishes of the next visit count as wanted while the boat
  // is still away.
  if (upgradeLevel == 0 || !m_shop->restaurant->isOwn) return 0;
  for (const BoatVisit::Row& row : visit().rows) {
    // Each set bit of status is a loaded box. With cnt 4 and status 5, two boxes are in, and 4
    // portions for each of the others are still wanted.
    const int loaded = std::popcount(static_cast<unsigned>(row.status));
    if (row.chefId == food->category && row.foodId == food->id && loaded < rules::BOAT_BOXES)
      return row.cnt * (rules::BOAT_BOXES - loaded);
  }
  return 0;
}

void BoatOrder::getBoatOrderInfo(float) {
  // Set before the answer comes, or process would send the request again on every pass. visitTold
  // repeats it if the answer gets lost.
  m_isTold = true;
  askServer(m_kelpmoor->boatOrderManager->getBoatOrderInfo(), this, &BoatOrder::visitTold, Wait::UNNOTICED);
}

void BoatOrder::visitTold(const Request& answer) {
  constexpr float soon = 3;
  // A refusal is told to the player and not repeated; only a lost answer leads to another request,
  // three seconds later.
  if (answer.isGranted()) return onGetBoatOrderInfoCompleted();
  if (!answer.isLost()) return answer.tellFailure();
  engine::host().scheduler().after(soon, {this, &BoatOrder::getBoatOrderInfo});
}

void BoatOrder::onGetBoatOrderInfoCompleted() {
  m_isTold = true;
  // The whole stay may have passed meanwhile; then the next order is requested and no boat is
  // shown.
  if (getDepartureRemain() <= 0) return static_cast<void>(setBoatOrderInfo(false));
  m_state = getArrivalRemain() > 0 ? AWAY : DOCKED;
  // A boat that is already due stands at its berth at once, without sailing in.
  if (m_state == DOCKED) drawBoat();
  drawIcon();
}

// Without chefs nobody orders anything.
bool BoatOrder::setBoatOrderInfo(bool playerWaits) {
  if (!m_shop || m_shop->ovenList.empty()) return false;
  Request* order = m_kelpmoor->boatOrderManager->setBoatOrderInfo();
  // If the player waits, the boat leaves only when the answer has come, through boatLeaving.
  // Otherwise the caller sees to the leaving, and the answer matters only if it fails.
  if (playerWaits) {
    askServer(order, this, &BoatOrder::boatLeaving);
  } else {
    askServer(order, this, &BoatOrder::orderTold, Wait::GOING_ON);
  }
  return true;
}

// After a lost answer nobody knows which order holds.
void BoatOrder::orderTold(const Request& answer) {
  if (answer.isLost()) {
    // process then fetches the visit again, once the boat has finished sailing.
    m_isTold = false;
  } else if (!answer.isGranted()) {
    answer.tellFailure();
  }
}

void BoatOrder::getBoat() {
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  // Only the times change here. process finds the arrival due and lets the boat sail in; its stay,
  // which depends on the level, is counted from now.
  visit().arrivalTime = now;
  visit().departureTime = now + static_cast<double>(rules::BOAT_STAY[upgradeLevel]);
}

void BoatOrder::orderCompleted() {
  // Without chefs no request goes out, so no answer would come to set the boat moving; it leaves
  // right away.
  if (!setBoatOrderInfo(true)) boatLeaving();
}

void BoatOrder::boatEntering() {
  m_kelpmoor->qtUtil->playEffect("boat");
  m_shop->addText(MapNews::BOAT_ARRIVES, 0);
  m_state = ARRIVING;
  m_way = HORIZON;
  drawBoat();
}

void BoatOrder::boatLeaving() {
  m_kelpmoor->qtUtil->playEffect("boat");
  m_state = LEAVING;
}

void BoatOrder::sail() {
  // m_way is the offset from the berth, and the boat keeps one direction for coming and going.
  // From 1385.7 it falls below 0 on the 693rd step, at -0.3, and is set back to exactly zero. On
  // the way out it passes OUT_OF_SIGHT on the 523rd step, at -1046, and the sprite is removed.
  m_way = m_way + STEP;
  if (m_state == ARRIVING && m_way.x < 0) {
    m_way = {};
    m_state = DOCKED;
    drawIcon();
  } else if (m_way.x < OUT_OF_SIGHT) {
    if (m_boat) m_boat->removeFromParent();
    m_way = {};
    m_state = AWAY;
    drawIcon();
  }
  if (m_boat) m_boat->setPosition(berth() + m_way);
}

// --- Its levels ---

UpgradeItem BoatOrder::getUpgradeItem() const {
  return {rules::UPGRADE_BOAT, 0};
}

const UpgradeInfo* BoatOrder::getLevelInfo(int level) const {
  return LEVELS.find(level);
}

std::vector<rules::Amount> BoatOrder::getUpgradePrice() const {
  const UpgradeInfo* next = getLevelInfo(upgradeLevel + 1);
  // The gold is that of the next level, but the parts go by the present one. After the last level
  // the list is empty.
  return next ? withParts(next->gold, rules::BOAT_PART, rules::partsForBoat(upgradeLevel))
              : std::vector<rules::Amount>();
}

std::string BoatOrder::getUpgradeName() const {
  return upgradeLevel == 0 ? tr("선착장 수리를", "repairing the dock")
                           : tr("보트 업그레이드를", "upgrading the boat");
}

bool BoatOrder::checkItem() const {
  const int needed = rules::partsForBoat(upgradeLevel);
  // Every kind has to reach the number: with 3 needed, owning 5, 4 and 2 isn't enough. Where no
  // parts are needed the answer is false, as all_of alone would let anything pass.
  return needed > 0 && std::ranges::all_of(m_shop->restaurant->owner->boatItem,
                                           [needed](int owned) { return owned >= needed; });
}

bool BoatOrder::needsItem(int kind) const {
  return rules::needsBoatPart(upgradeLevel, upgrading, m_shop->restaurant->owner->getBoatItem(kind));
}

int BoatOrder::getSp(int floor) const {
  const UpgradeInfo* level = getLevelInfo(upgradeLevel);
  // Only floor 0 gains reputation from the boat.
  return level && floor == 0 ? level->sp : 0;
}

void BoatOrder::setUpgrade(int delay) {
  // Read before Upgradable::setUpgrade can change the level, since only the gain is given: from 30
  // to 50 it is 20.
  const int before = getSp(0);
  Upgradable::setUpgrade(delay);
  m_kelpmoor->qtUtil->playEffect("twinkle");
  changeDock();
  if (m_boat) drawBoat();
  drawIcon();
  // Either balloon may have shown the time of the upgrade: the first while the dock was repaired,
  // the other for the levels after that.
  for (MapBalloon* balloon : {m_balloon.get(), m_upgradeBalloon.get()})
    if (balloon) balloon->hideTime();
  give(m_shop, {{rules::EXP, getLevelInfo(upgradeLevel)->exp}, {rules::REPUTATION, getSp(0) - before}},
       {.place = DOCK, .delay = delay});
}

// --- On the map ---

std::string BoatOrder::pictureOf(int level) {
  // Level 0 has no boat yet and borrows the picture of level 1. The dock does have a picture for
  // level 0.
  return "order/boat_" + std::to_string(std::max(level, 1)) + ".png";
}

std::string BoatOrder::dockPictureOf(int level) {
  return "order/dock_" + std::to_string(level) + ".png";
}

Vec2 BoatOrder::berth() const {
  return BERTH + Vec2{0, upgradeLevel == rules::BOAT_LEVELS ? HIGHER_BERTH : 0};
}

void BoatOrder::draw() {
  constexpr Vec2 balloon{0, -30};
  constexpr Vec2 upgradeBalloon{-100, -80};
  engine::Node* dock = engine::readLayout(
      "ccb/order/boat_dock.ccbi", engine::Bindings().member("sprDock", m_dock).member("sprBrick", m_bricks));
  if (!dock) return;
  dock->setPosition(DOCK);
  m_shop->shopLayer()->addChild(dock, Z_DOCK);
  changeDock();
  drawBackground();
  // process does nothing in such a restaurant either, so the boat drawn here stays at its berth.
  if (!m_shop->restaurant->isOwn) {
    if (upgradeLevel > 0) drawBoat();
    return;
  }
  const auto open = [&](Vec2 place, void (BoatOrder::*clicked)(), const char* name) {
    auto* opened = engine::create<MapBalloon>(engine::Callback<>(this, clicked), name);
    if (!opened) return opened;
    opened->setPosition(place);
    dock->addChild(opened);
    return opened;
  };
  m_balloon = open(balloon, &BoatOrder::balloonClicked, "btnBoat");
  m_upgradeBalloon = open(upgradeBalloon, &BoatOrder::dockClicked, "btnDock");
  if (m_upgradeBalloon) m_upgradeBalloon->showIcon(HAMMER);
  drawIcon();
}

void BoatOrder::changeDock() {
  if (m_dock) m_dock->setPicture(outdoors(dockPictureOf(upgradeLevel)));
}

// The wall below the dock is the scenery's.
void BoatOrder::drawBackground() {
  if (m_bricks) m_kelpmoor->qtGraphics->setSprite(m_bricks, m_shop->backgroundFolder() + "/bg_brick.png");
}

void BoatOrder::drawBoat() {
  // The sprite is replaced by one of the present level. Adding m_way below keeps a boat that is
  // upgraded while sailing where it was.
  if (m_boat) m_boat->removeFromParent();
  m_boat = engine::create<engine::Sprite>(outdoors(pictureOf(upgradeLevel)));
  if (!m_boat) return;
  m_boat->setPosition(berth() + m_way);
  m_shop->shopLayer()->addChild(m_boat, Z_BOAT);
}

void BoatOrder::drawIcon() {
  constexpr float boat = 0.3F;
  if (!m_balloon) return;
  if (upgradeLevel == 0) {
    m_balloon->showIcon(HAMMER);
  } else if (m_state == DOCKED) {
    m_balloon->showIcon("ui/03QUE/QUE_top_icon.png");
  } else {
    m_balloon->showIcon(pictureOf(upgradeLevel), boat);
  }
}

void BoatOrder::processBalloons() {
  if (!m_balloon || !m_upgradeBalloon) return;
  const bool isWaiting = visit().arrivalTime > 0 && (m_state == AWAY || m_state == DOCKED);
  // Before the repair this balloon stands for the dock and shows once the grade suffices or work
  // is under way. Later it stands for the visit and hides while the boat sails.
  m_balloon->setVisible(upgradeLevel > 0 ? isWaiting : upgrading || hasGrade(rules::TIER_FOR_DOCK));
  m_upgradeBalloon->setVisible(upgradeLevel > 0 && (upgrading || checkItem()));
  // The timer runs in the balloon that stands for the upgrade at this level.
  if (upgrading) processUpgrade((upgradeLevel > 0 ? m_upgradeBalloon : m_balloon)->timer());
}

// It leaves or comes when nothing that the player has sent from its popups is unanswered.
void BoatOrder::process() {
  if (!m_shop || !m_shop->restaurant->isOwn) return;
  processBalloons();
  if (upgradeLevel == 0) return;
  // Sailing comes before all checks of time, so a boat under way always reaches its berth or the
  // horizon first.
  if (m_state == ARRIVING || m_state == LEAVING) return sail();
  if (!m_isTold) return getBoatOrderInfo(0);
  if (visit().arrivalTime == 0) return;
  const bool isDocked = m_state == DOCKED;
  const int left = isDocked ? getDepartureRemain() : getArrivalRemain();
  if (left > 0) {
    if (m_balloon)
      m_balloon->showTime(left, isDocked ? rules::BOAT_STAY[upgradeLevel] : rules::BOAT_WAIT[upgradeLevel]);
  } else if (!m_kelpmoor->isSpinnerEnabled()) {
    if (!isDocked) return boatEntering();
    // Comes before the request: the state is LEAVING from here on, so the next pass sails instead
    // of asking again. The new order is told while the boat moves out.
    boatLeaving();
    setBoatOrderInfo(false);
  }
}

// --- Touches ---

void BoatOrder::balloonClicked() {
  // With no boat yet, the balloon leads to the repair of the dock.
  if (upgradeLevel == 0) return dockClicked();
  if (m_shop->restaurant->isBusy() || visit().arrivalTime == 0) return;
  if (m_state == ARRIVING || m_state == LEAVING) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (m_state == DOCKED) {
    openPopup<BoatOrderPopup>(this);
  } else {
    openPopup<BoatNextOrderPopup>(this);
  }
}

void BoatOrder::dockClicked() {
  if (m_shop->restaurant->isBusy()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // The grade matters only for starting the repair; once it runs or is done, the popup opens
  // regardless.
  if (upgradeLevel == 0 && !upgrading &&
      needsGrade(rules::TIER_FOR_DOCK,
                 "선착장을 수리하려면\n골드 등급을 획득해야 합니다.\n\n현재 등급은 {} 입니다.",
                 "You need to get the gold grade\nto repair the dock.\n\nYour current grade is {}."))
    return;
  openPopup<BoatUpgrade>(this);
}

bool BoatOrder::shopTouchBegan(const engine::Touch& touch) {
  if (!m_shop || m_shop->restaurant->isBusy()) return false;
  // The boat is tried first, as it is drawn above the dock and may cover the pier.
  if (m_boat && m_boat->covers(touch.position)) {
    m_pressed = m_boat;
  } else if (m_dock && isOnPier(m_shop->getScaledTouchPoint() - DOCK)) {
    m_pressed = m_dock;
  } else {
    return false;
  }
  return press(touch);
}

void BoatOrder::showPress(bool on) {
  // Both are set on each call, so letting go restores whichever had been pressed.
  if (m_boat) m_boat->setScale(on && m_pressed == m_boat ? PRESSED : 1);
  if (m_dock) m_dock->setOpacity(on && m_pressed == m_dock ? 127 : 255);
}

void BoatOrder::tapped() {
  // While the boat sails, taps on the dock are dropped as well.
  if (m_state == ARRIVING || m_state == LEAVING) return;
  m_pressed == m_boat ? balloonClicked() : dockClicked();
}
