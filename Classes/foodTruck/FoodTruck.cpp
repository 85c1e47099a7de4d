/*
 * Draws the food truck on the map with its menu board, balloons and effects, and leads the
 * player's touches to repair, upgrade, cookbook or sale. Level 0 is the broken truck, which has no
 * menu and nothing to sell. draw() builds the nodes, process() sets in each frame what is visible,
 * and setUpgrade() changes picture, board and icon when a level is reached. In a restaurant that
 * isn't the player's own, only the picture and the board are made.
 */
#include "foodTruck/FoodTruck.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "effect/TextInfo.h"
#include "engine/node/Layout.h"
#include "foodTruck/FoodTruckManager.h"
#include "foodTruck/TruckFoodInfo.h"
#include "foodTruck/TruckParts.h"
#include "grade/GradeQuestion.h"
#include "parts/PartTrade.h"
#include "rules/Truck.h"
#include "rules/Upgrades.h"
#include "shop/MapPieces.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "user/Rewards.h"

using engine::Vec2;

namespace {

constexpr int Z_TRUCK = 933;
// Like the places below, an offset from PLACE, where the truck stands.
constexpr Vec2 BODY{0, 75};  // the picture's middle
constexpr Vec2 UPGRADE_BALLOON{0, 40};
constexpr Vec2 MENU{-180, 60};
constexpr Vec2 MENU_BOARD{-178, 96};  // its middle, below the menu's balloon
constexpr float PRESSED = 1.1F;

}  // namespace

FoodTruck::FoodTruck(Shop* shop) : MapThing(FrameOrder::TRUCK, TouchOrder::TRUCK), m_shop(shop) {}

// --- Its levels ---

UpgradeItem FoodTruck::getUpgradeItem() const {
  return {rules::UPGRADE_FOOD_TRUCK, 0};
}

const UpgradeInfo* FoodTruck::getLevelInfo(int level) const {
  // The truck's levels count from 1, as 0 is the broken truck, but their records count from 0.
  return m_kelpmoor->foodTruckManager->getUpgradeInfo(level - 1);
}

std::vector<rules::Amount> FoodTruck::getUpgradePrice() const {
  // The present level is already the index of the next record: at level 2, record 2 describes
  // level 3. At level 0 it gives the repair.
  const FoodTruckUpgradeInfo* next = m_kelpmoor->foodTruckManager->getUpgradeInfo(upgradeLevel);
  return next ? withParts(next->gold, rules::TRUCK_PART, next->item) : std::vector<rules::Amount>{};
}

std::string FoodTruck::getUpgradeName() const {
  return upgradeLevel == 0 ? tr("푸드 트럭 수리를", "repairing the food truck")
                           : tr("푸드 트럭 업그레이드를", "upgrading the food truck");
}

int FoodTruck::getSp(int floor) const {
  const UpgradeInfo* level = getLevelInfo(upgradeLevel);
  // The truck counts for floor 0 alone, and a broken truck without a level record adds nothing.
  return level && floor == 0 ? level->sp : 0;
}

void FoodTruck::setUpgrade(int delay) {
  // Has to be read before the level rises, because the reputation given is just the difference:
  // from 30 to 45 it is 15.
  const int before = getSp(0);
  Upgradable::setUpgrade(delay);
  m_kelpmoor->qtUtil->playEffect("twinkle");
  m_shop->addText(MapNews::TRUCK_LEVEL, upgradeLevel);
  changeTruck();
  give(m_shop, {{rules::EXP, getLevelInfo(upgradeLevel)->exp}, {rules::REPUTATION, getSp(0) - before}},
       {.place = PLACE, .delay = delay});
}

// --- On the map ---

std::string FoodTruck::getPicture(int level) {
  return "food_truck/truck_0" + std::to_string(level) + ".png";
}

void FoodTruck::draw() {
  m_picture = engine::create<engine::Sprite>(outdoors(getPicture(upgradeLevel)));
  if (!m_picture) return;
  m_picture->setPosition(PLACE + BODY);
  m_shop->shopLayer()->addChild(m_picture, Z_TRUCK);
  if (upgradeLevel > 0) putUpMenu();
  // What follows is for the owner: visitors get no balloons and no upgrade icon.
  if (!m_shop->restaurant->isOwn) return;
  createBalloon();
  drawUpgradeIcon();
  // Sets what is visible at once, so that no balloon shows for a frame in which it shouldn't.
  process();
}

void FoodTruck::putUpMenu() {
  m_board = engine::create<engine::Sprite>(outdoors("food_truck/menu.png"));
  if (!m_board) return;
  m_board->setName("sprMenu");
  m_board->setPosition(PLACE + MENU_BOARD);
  m_shop->shopLayer()->addChild(m_board, Z_TRUCK);
}

void FoodTruck::createBalloon() {
  engine::Node* map = m_shop->shopLayer();
  // Both balloons are made alike. One that can't be created comes back as null, and process() then
  // does nothing further.
  const auto open = [&](Vec2 place, void (FoodTruck::*clicked)(), const char* name) {
    auto* balloon = engine::create<MapBalloon>(engine::Callback<>(this, clicked), name);
    if (!balloon) return balloon;
    balloon->setPosition(PLACE + place);
    map->addChild(balloon, Z_TRUCK);
    return balloon;
  };
  m_balloon = open(UPGRADE_BALLOON, &FoodTruck::truckClicked, "btnFoodTruck");
  m_menu = open(MENU, &FoodTruck::menuBalloonClicked, "btnTruckMenu");
  if (m_balloon) m_balloon->showIcon("ui/00COM/hammer.png");
}

void FoodTruck::changeTruck() {
  if (m_picture) m_picture->setPicture(outdoors(getPicture(upgradeLevel)));
  // After the repair there is no board yet, as draw() puts it up only from level 1. At later
  // levels it is already there.
  if (m_picture && !m_board) putUpMenu();
  drawUpgradeIcon();
}

void FoodTruck::drawUpgradeIcon() {
  // The old icon goes first in every case, since the conditions below may no longer hold, such as
  // after the parts were spent.
  if (m_upgradeIcon) m_upgradeIcon->removeFromParent();
  const FoodTruckUpgradeInfo* next = m_kelpmoor->foodTruckManager->getUpgradeInfo(upgradeLevel);
  // The icon means that the next level could be started now as far as parts go: a repaired truck
  // of the player's own, not being upgraded, with a next level and its parts at hand. Gold isn't
  // looked at.
  if (!m_picture || upgradeLevel == 0 || upgrading || !next || !m_shop->restaurant->isOwn ||
      !hasParts(truckParts(), next->item))
    return;
  auto* icon = engine::create<engine::Sprite>("ui/00COM/upgrade.png");
  if (!icon) return;
  icon->setPosition(m_picture->size().width / 2, m_picture->size().height / 2);
  m_picture->addChild(icon);
  m_upgradeIcon = icon;
}

// --- A frame ---

void FoodTruck::process() {
  if (!m_kelpmoor->isSpinnerEnabled()) m_isClosing = false;  // the server has answered, perhaps with a no
  if (!m_balloon || !m_menu) return;
  // The hammer shows during work, when it carries the timer, and on a broken truck once the grade
  // allows the repair. Otherwise an upgrade is reached by touching the truck itself.
  m_balloon->setVisible(upgrading || (upgradeLevel == 0 && hasGrade(rules::TIER_FOR_TRUCK)));
  processUpgrade(m_balloon->timer());
  // The icon is only hidden during work, not removed; a finished upgrade draws it anew.
  if (m_upgradeIcon) m_upgradeIcon->setVisible(!upgrading);
  m_menu->setVisible(upgradeLevel > 0);
  // The work above goes on for a broken truck too; boost, cooking and sale need a repaired one.
  if (upgradeLevel == 0) return;
  drawBoost(isBoosted());
  finishInTime(0);
  if (comesOnSale()) twinkle();
  drawMenu(*m_menu);
}

// A dish is ready, or sold out.
void FoodTruck::twinkle() const {
  if (m_picture)
    m_kelpmoor->qtGraphics->setTwinkle(m_picture->size().width / 2, m_picture->size().height / 2, m_picture);
}

void FoodTruck::drawBoost(bool on) {
  // Called in each frame, but it acts only when the boost begins or ends, so the effect isn't
  // restarted all the time.
  if (on == static_cast<bool>(m_boostEffect)) return;
  if (m_boostEffect) m_boostEffect->removeFromParent();
  m_boostEffect = on ? engine::readLayout("ccb/effect/boost2.ccbi") : nullptr;
  if (!m_boostEffect) return;
  m_boostEffect->setPosition(PLACE + Vec2{-20, 10});
  m_shop->shopLayer()->addChild(m_boostEffect, Z_TRUCK);
}

// --- The player ---

void FoodTruck::truckClicked() {
  if (m_shop->restaurant->isBusy()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // A repaired truck has passed the grade before, so only the repair asks for it.
  if (upgradeLevel > 0) return openUpgrade();
  // True means that the grade is missing and the repair doesn't open.
  if (needsGrade(
          rules::TIER_FOR_TRUCK,
          "푸드 트럭을 수리하려면\n브론즈 등급을 획득해야 합니다.\n\n현재 매장 등급은 {} 입니다.",
          "You need to get the bronze grade\nto repair the food truck.\n\nYour current restaurant grade "
          "is {}."))
    return;
  openRepair();
}

void FoodTruck::menuBalloonClicked() {
  if (m_shop->restaurant->isBusy()) return;
  // The state decides what the balloon does: a finished sale is settled first, an empty truck gets
  // a new dish from the cookbook, and anything else shows the dish in work.
  if (isSoldout()) return finishSale();
  if (getStatus() == EMPTY) return openCookBook();
  openCookingInfo();
}

bool FoodTruck::shopTouchBegan(const engine::Touch& touch) {
  if (!m_picture || m_shop->restaurant->isBusy()) return false;
  // Around the picture there is much air.
  const engine::Size size = m_picture->size();
  // The touchable part is smaller than the picture. Of 200 by 200 it is 130 by 120: 30 are cut off
  // at the left and the bottom, 40 at the right and 50 at the top.
  const Vec2 corner = PLACE + BODY - Vec2{size.width / 2 - 30, size.height / 2 - 30};
  const engine::Rect body{corner.x, corner.y, size.width - 70, size.height - 80};
  // The place is tested first, so a touch beside the truck doesn't begin a press and is left to
  // others.
  return body.contains(m_shop->getScaledTouchPoint()) && press(touch);
}

void FoodTruck::showPress(bool on) {
  // The picture grows by a tenth while it is pressed and returns to its plain size afterwards.
  if (m_picture) m_picture->setScale(on ? PRESSED : 1);
}
