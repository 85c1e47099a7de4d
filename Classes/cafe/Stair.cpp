/*
 * Puts the stair beside the first floor and takes the player through its repair and then between
 * the floors. A tap on the map, on the balloon or on the menu's button ends in stairClicked, which
 * offers the repair at level 0 and otherwise switches floors. When the repair is complete,
 * setUpgrade redraws the stair and asks the server for the cafe's record; the cafe opens only with
 * that answer, so for a while there is a repaired stair without a cafe.
 */
#include "cafe/Stair.h"

#include "Kelpmoor.h"
#include "cafe/Cafe.h"
#include "cafe/CafeManager.h"
#include "cafe/StairUpgrade.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/node/Layout.h"
#include "network/Request.h"
#include "rules/Cafe.h"
#include "rules/Upgrades.h"
#include "shop/Balloon.h"
#include "shop/BubblePopup.h"
#include "shop/MapPieces.h"
#include "shop/MapView.h"
#include "shop/Restaurant.h"
#include "shop/ShopTags.h"
#include "shop/StatusBar.h"
#include "tutorial/CafeTutorialManager.h"
#include "user/LevelTable.h"
#include "user/Rewards.h"
#include "user/UserInfo.h"

namespace {

constexpr int Z_STAIR = Z_FLOOR - 1;  // its shadow ends at the wall, whichever of the two was drawn last
constexpr const char* BROKEN = "deco/DECO_25/stair_01_broken.png";

constexpr LevelTable LEVELS(rules::STAIR_PRICES);

constexpr engine::Vec2 BALLOON{125, 360};
constexpr engine::Vec2 REWARD{228, 255};  // where it pops out

}  // namespace

Stair::Stair(Shop* firstFloor) : MapThing(FrameOrder::STAIR, TouchOrder::STAIR), m_shop(firstFloor) {}

// --- On the map ---

engine::Vec2 Stair::positionBeside(const Shop& firstFloor) {
  // Depends on the size of the shop, so the picture has to be placed again with resetPosition when
  // that changes.
  return firstFloor.getTileXY(firstFloor.sizeH - 1, firstFloor.sizeV - 1) - engine::Vec2{126, 66};
}

void Stair::draw() {
  // The balloon is a child of the picture and leaves the map with it.
  if (m_picture) m_picture->removeFromParent();
  std::string picture = BROKEN;
  if (upgradeLevel > 0) {
    int first = 0;
    Shop* cafe = m_shop->cafe();
    // The look is chosen in the cafe, so until that has opened the stair is drawn with id 0.
    picture = pictureOf(1, BACKGROUND, cafe ? cafe->stair.id : first);
  }
  m_picture = put(m_shop->shopLayer(), outdoors(picture), BOTTOM_LEFT, position(), Z_STAIR, engine::NO_TAG);
  // Only the player's own broken stair can be under repair, so no other needs a balloon.
  if (upgradeLevel == 0 && m_shop->restaurant->isOwn) openBalloon();
}

void Stair::resetPosition() {
  if (m_picture) m_picture->setPosition(position());
}

void Stair::openBalloon() {
  if (!m_picture) return;
  m_balloon = engine::create<Balloon>(engine::readLayout(
      "ccb/cafe/stair_balloon.ccbi", engine::Bindings()
                                         .member("layerTimer", m_layerTimer)
                                         .member("layerTimerNumber", m_layerTimerNumber)
                                         .member("sprGauge", m_sprGauge)
                                         .selector("balloonClicked", this, &Stair::balloonClicked)));
  if (!m_balloon) return;
  m_balloon->setPosition(BALLOON);
  // Hidden until process finds that a repair is running.
  m_balloon->setVisible(false);
  m_picture->addChild(m_balloon);
}

void Stair::process() {
  if (m_balloon) m_balloon->setVisible(upgrading);
  processUpgrade({m_layerTimer, m_layerTimerNumber, m_sprGauge});
}

// --- The way ---

void Stair::stairClicked() {
  Restaurant& restaurant = *m_shop->restaurant;
  if (restaurant.isBusy()) return;
  if (upgradeLevel == 0) return offerRepair();
  // Just after the repair the cafe may still be on its way, and then a click does nothing.
  if (m_shop->cafe()) switchFloors();
}

// Its dining room stands where that of the other floor did, or in the middle when that was far away: the cafe
// lies higher, and at the same place of the map is its outer wall.
void Stair::showFloor(const Shop& floor, const Shop& before) const {
  const auto middle = [](const Shop& shop) { return shop.shopLayer()->toScreen(shop.getFloorMiddle()); };
  engine::Node& map = *m_shop->shopLayer();
  // Moves the map by the distance between the two middles on the screen. If the old one is at x =
  // 300 and the new one at 420, the map goes 120 to the left and the new one ends up at 300.
  map.setPosition(map.position() + middle(before) - middle(floor));
  // The middle is worked out again here, after the move.
  if (floor.number() == 1 && !isInFreeView(middle(floor))) bringToMiddle(map, middle(floor));
}

// Needs an open cafe, which stairClicked checks before it calls this.
void Stair::switchFloors() {
  Restaurant& restaurant = *m_shop->restaurant;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  deletePopup();
  // Has to come before the number changes, while shown() is still the floor that is being left.
  restaurant.shown()->enableBalloons(false);
  // Turns 0 into 1 and 1 into 0. From here on, 1 - shownFloor is the floor that was left.
  restaurant.shownFloor = 1 - restaurant.shownFloor;
  dynamic_cast<Cafe&>(*m_shop->cafe()).showCafe(restaurant.shownFloor == 1);
  restaurant.showBalloons();
  showFloor(*restaurant.shown(), *restaurant.floor(1 - restaurant.shownFloor));
  m_shop->playBackground();
  if (StatusBar* bar = restaurant.isOwn ? statusBar() : nullptr) bar->drawSp();
}

// Does nothing when the first floor is already shown. It goes through stairClicked, so a busy
// restaurant stays where it is.
void Stair::goDown() {
  if (m_shop->restaurant->shownFloor == 1) stairClicked();
}

void Stair::offerRepair() {
  const int level = player().level;
  // Both the player's level and the first floor's size count, and the message below names both,
  // with what they are now.
  if (rules::canRepairStair(level, m_shop->sizeH, m_shop->sizeV)) {
    openPopup<StairUpgrade>(this);
    return;
  }
  m_kelpmoor->qtUtil->playEffect("pop_out");
  tell(tr(
      "디저트 카페 오픈\n\n계단을 수리하려면 {} 레벨 이상이어야 하고 매장 크기가 {}x{} 이상이어야 합니다.\n"
      "현재 레벨은 {} 이고 매장 크기는 {}x{} 입니다.",
      "Dessert Cafe Open\n\nYour shop level must be at least {} and the shop size must be at least {}x{} "
      "to repair the stairs.\nYour current shop level is {} and the shop size is {}x{}.",
      rules::LEVEL_FOR_STAIR, rules::SIZE_FOR_STAIR, rules::SIZE_FOR_STAIR, level, m_shop->sizeH,
      m_shop->sizeV));
}

// --- Its repair ---

UpgradeItem Stair::getUpgradeItem() const {
  return {rules::UPGRADE_STAIR, 0};
}

const UpgradeInfo* Stair::getLevelInfo(int level) const {
  return LEVELS.find(level);
}

std::string Stair::getUpgradeName() const {
  return tr("계단 수리를", "repairing the stairs");
}

// Puts the picture's left edge at the left of the screen and centres a height of 500 on it, both
// at the map's scale. On a screen 640 high, at scale 0.8, the lower edge comes to (640 - 400) / 2
// = 120.
void Stair::bringIntoView() const {
  constexpr float height = 500;
  engine::Node& map = *m_shop->shopLayer();
  const engine::Vec2 place = position() * map.scaleX();
  map.setPosition(
      {-place.x, (static_cast<float>(Kelpmoor::SCREEN_HEIGHT) - height * map.scaleX()) / 2 - place.y});
}

// The map moves there, and the cafe's own state is asked for.
void Stair::setUpgrade(int delay) {
  // Goes first, because draw and the reward below depend on upgradeLevel.
  Upgradable::setUpgrade(delay);
  m_kelpmoor->qtUtil->playEffect("twinkle");
  bringIntoView();
  draw();
  give(m_shop, {{rules::EXP, getLevelInfo(upgradeLevel)->exp}},
       {.place = position() + REWARD, .delay = delay});
  askServer(m_kelpmoor->cafeManager->getCafeInfo(), this, &Stair::onGetCafeInfoCompleted);
}

void Stair::onGetCafeInfoCompleted() {
  constexpr int untilGreeting = 20;  // quiet frames
  // The shop may have gone before the answer came, and an earlier answer may have opened the cafe
  // already. In both cases, or if it can't be opened, there is no button and no greeting.
  if (!m_shop || m_shop->cafe() || !Cafe::open(m_shop)) return;
  if (StatusBar* bar = statusBar()) bar->setStairBtn();
  m_kelpmoor->cafeTutorialManager->awaitPopup(untilGreeting);
}

// --- Touches ---

// Its steps, and its upper part where no piece of the wall hides it.
bool Stair::touches() const {
  constexpr engine::Rect steps{280, 20, 150, 245};
  constexpr float upper = 265;
  constexpr float besideSteps = 120;
  if (!m_picture || !m_picture->isVisible()) return false;
  // Measured from the picture's lower left corner, as are the rectangles below.
  const engine::Vec2 finger = m_shop->getScaledTouchPoint() - m_picture->position();
  if (steps.contains(finger)) return true;
  const engine::Size size = m_picture->size();
  if (!engine::Rect{0, upper, size.width - besideSteps, size.height - upper}.contains(finger)) return false;
  const int places = m_shop->sizeH + m_shop->sizeV;
  // Tries the three wall pieces next to the stair: in a shop of 10 by 10 they are 16, 17 and 18.
  for (int place = places - 4; place < places - 1; ++place) {
    const engine::Vec2 wall = m_shop->getWallAccTileXY(place) - m_picture->position();
    // The part of the piece that hides the stair, from 240 to 35 below its position.
    if (engine::Rect{wall.x - Shop::TILE_WIDTH / 2, wall.y - 240, Shop::TILE_WIDTH, 205}.contains(finger))
      return false;
  }
  return true;
}

// A repaired stair lets the touch pass, so what else is there can have it.
bool Stair::shopTouchBegan(const engine::Touch& touch) {
  return upgradeLevel == 0 && touches() && press(touch);
}

void Stair::showPress(bool on) {
  if (m_picture) m_picture->setOpacity(on ? 127 : 255);
}
