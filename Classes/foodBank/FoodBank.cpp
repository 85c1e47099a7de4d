/*
 * Runs the food bank on the restaurant's map: its places and their waits, its repair, its building
 * with sign and balloon, and the taps on it. draw puts up the building, and the balloon only in
 * the player's own restaurant. Without a balloon process does nothing, so a friend's building has
 * its sign from changeShop alone. The level of the places and their waiting times lie with the
 * owner and not here.
 */
#include "foodBank/FoodBank.h"

#include <algorithm>
#include <cmath>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "foodBank/FoodBankList.h"
#include "foodBank/FoodBankUpgrade.h"
#include "rules/FoodBank.h"
#include "rules/Upgrades.h"
#include "shop/MapPieces.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "user/LevelTable.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

constexpr LevelTable LEVELS(rules::FOOD_BANK_PRICES);

constexpr engine::Vec2 PLACE{1937, 981};
constexpr engine::Vec2 SIGN{247, 175};  // on the building's picture
constexpr engine::Vec2 BALLOON{0, -80};
constexpr int Z_BUILDING = 937;
// One above the building, so that the balloon is drawn over it.
constexpr int Z_BALLOON = 938;
constexpr float SCALE = 1.49F;
constexpr float PRESSED = 1.1F * SCALE;

constexpr Words NO_FOOD{"기부하려면 같은 요리가 {}개 이상 있어야 합니다.",
                        "A donation takes {} portion{s} of one dish."};

}  // namespace

FoodBank::FoodBank(Shop* firstFloor)
    : MapThing(FrameOrder::FOOD_BANK, TouchOrder::FOOD_BANK),
      m_shop(firstFloor),
      m_owner(firstFloor->restaurant->owner),
      m_foods{engine::make<FoodChoice>(0, &Option::foodBankSortType, NO_FOOD),
              engine::make<FoodChoice>(1, &Option::foodBankSortType, NO_FOOD)} {}

// --- Its places ---

bool FoodBank::isUnlocked(int place) const {
  // Places count from 0, so level 2 opens places 0, 1 and 2.
  return m_owner->foodBankLevel >= place;
}

int FoodBank::getSecondsLeft(int place) const {
  // A time that has passed gives 0. The rest is rounded up, so 0.3 seconds are still 1 and a place
  // isn't shown as free too early.
  const double left = m_owner->foodBankTime[place] - m_kelpmoor->userManager->getServerTimeSecs();
  return static_cast<int>(std::ceil(std::max(left, 0.0)));
}

bool FoodBank::checkOpen() const {
  for (int place = 0; place < rules::FOOD_BANK_PLACES; ++place)
    if (takesDonation(place)) return true;
  return false;
}

void FoodBank::setWait(int place, std::int64_t seconds) const {
  // Stored as the end of the wait by the server's clock, so nothing has to count it down;
  // getSecondsLeft takes the difference.
  m_owner->foodBankTime[place] = m_kelpmoor->userManager->getServerTimeSecs() + static_cast<double>(seconds);
}

// --- Its repair ---

UpgradeItem FoodBank::getUpgradeItem() const {
  return {rules::UPGRADE_FOOD_BANK, 0};
}

const UpgradeInfo* FoodBank::getLevelInfo(int level) const {
  return LEVELS.find(level);
}

std::string FoodBank::getUpgradeName() const {
  return tr("푸드 뱅크 수리를", "repairing the food bank");
}

int FoodBank::getSp(int floor) const {
  // Counts for floor 0 alone. Level 0 is sorted out before the table is asked, as there is nothing
  // to grant before the first repair.
  return floor == 0 && upgradeLevel > 0 ? getLevelInfo(upgradeLevel)->sp : 0;
}

void FoodBank::setUpgrade(int delay) {
  // Goes first, because the picture, the experience and the reputation below are chosen by
  // upgradeLevel as this call leaves it.
  Upgradable::setUpgrade(delay);
  m_kelpmoor->qtUtil->playEffect("twinkle");
  changeShop();
  if (m_balloon) m_balloon->hideTime();
  give(m_shop, {{rules::EXP, getLevelInfo(upgradeLevel)->exp}, {rules::REPUTATION, getSp(0)}},
       {.place = PLACE, .delay = delay});
}

// --- On the map ---

std::string FoodBank::getPicture(int level) const {
  return "foodBank/foodbank_" + std::to_string(level) + ".png";
}

void FoodBank::draw() {
  m_building = engine::create<engine::Sprite>(outdoors(getPicture(upgradeLevel)));
  if (!m_building) return;
  m_building->setPosition(PLACE);
  m_building->setScale(SCALE);
  m_shop->shopLayer()->addChild(m_building, Z_BUILDING);
  if (m_shop->restaurant->isOwn) createBalloon();
  // Comes last, as it sets the pictures of the building and the balloon and hangs the sign on the
  // building.
  changeShop();
}

void FoodBank::createBalloon() {
  m_balloon = engine::create<MapBalloon>(engine::Callback<>(this, &FoodBank::foodBankClicked), "btnFoodBank");
  if (!m_balloon) return;
  m_balloon->setPosition(PLACE + BALLOON);
  // Hidden until drawSign or process finds a reason to show it.
  m_balloon->setVisible(false);
  m_shop->shopLayer()->addChild(m_balloon, Z_BALLOON);
}

void FoodBank::changeShop() {
  if (m_building) m_building->setPicture(outdoors(getPicture(upgradeLevel)));
  if (m_balloon) m_balloon->showIcon(upgradeLevel == 0 ? "ui/00COM/hammer.png" : "foodBank/angel_exp.png");
  drawSign();
}

// At a friend's it is always open.
void FoodBank::drawSign() {
  // Before the first repair there is no sign, and process alone decides about the balloon.
  if (!m_building || upgradeLevel == 0) return;
  const bool isOpen = !m_shop->restaurant->isOwn || checkOpen();
  if (m_balloon) m_balloon->setVisible(isOpen);
  // process comes here in each frame, so the sprite is replaced only when the state has changed.
  // Without a sign m_saysOpen doesn't count, so a sign that couldn't be created is tried again at
  // the next call.
  if (m_sign && isOpen == m_saysOpen) return;
  m_saysOpen = isOpen;
  if (m_sign) m_sign->removeFromParent();
  m_sign = engine::create<engine::Sprite>(
      outdoors(isOpen ? "foodBank/foodbank_open.png" : "foodBank/foodbank_closed.png"));
  if (!m_sign) return;
  m_sign->setPosition(SIGN);
  m_building->addChild(m_sign);
}

void FoodBank::process() {
  if (!m_balloon) return;
  if (upgradeLevel > 0) return drawSign();
  // Until the repair is done, the balloon shows from the required level on, and also below it if a
  // repair is already under way.
  m_balloon->setVisible(upgrading || player().level >= rules::LEVEL_FOR_FOOD_BANK);
  if (upgrading) processUpgrade(m_balloon->timer());
}

void FoodBank::foodBankClicked() {
  if (m_shop->restaurant->isBusy()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const int level = player().level;
  // A finished food bank opens its list, and one that can be repaired or is under repair opens the
  // upgrade popup. Below the required level the player is told both levels.
  if (upgradeLevel > 0) {
    openPopup<FoodBankList>(this);
  } else if (upgrading || level >= rules::LEVEL_FOR_FOOD_BANK) {
    openPopup<FoodBankUpgrade>(this);
  } else {
    tell(tr("푸드뱅크를 수리하려면\n매장 레벨이 {} 이상이어야 합니다.\n현재 매장 레벨은 {}입니다.",
            "Your shop level must be at least {}\nto repair the food bank.\nYour current shop level is {}.",
            rules::LEVEL_FOR_FOOD_BANK, level));
  }
}

// --- Touches ---

bool FoodBank::shopTouchBegan(const engine::Touch& touch) {
  constexpr engine::Rect house{1795, 780, 255, 215};
  // The area is in the map's own coordinates, x from 1795 to 2050 and y from 780 to 995, so PLACE
  // lies within it. press stands last, so that it is called only for a touch on the house.
  return m_building && !m_shop->restaurant->isBusy() && house.contains(m_shop->getScaledTouchPoint()) &&
         press(touch);
}

void FoodBank::showPress(bool on) {
  // Sets one of two fixed scales and doesn't multiply the present one, so repeated calls don't add
  // up.
  if (m_building) m_building->setScale(on ? PRESSED : SCALE);
}
