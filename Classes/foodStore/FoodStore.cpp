/*
 * Puts the ingredient store's house on the map and answers the taps on it. draw sets up the house
 * and, in the player's own restaurant, the sign for its looks and the booster's balloon; process
 * then shows or hides these two by the state of the stair, the cafe and the tutorial. What the
 * balloon displays is read from the FoodStoreManager and redrawn on a change. A tap on the house
 * opens the shelf window, while the sign and the balloon lead to popups.
 */
#include "foodStore/FoodStore.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "cafe/Stair.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/node/Layout.h"
#include "foodStore/FoodStoreBoosterPopup.h"
#include "foodStore/FoodStoreShelf.h"
#include "foodStore/FoodStoreSkinShop.h"
#include "rules/Upgrades.h"
#include "shop/Balloon.h"
#include "shop/Light.h"
#include "shop/MapPieces.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tutorial/CafeTutorialManager.h"

namespace {

// The booster's glow lies behind the house, its balloon and the sign before it.
constexpr int Z_GLOW = 933;
constexpr int Z_STORE = 934;
constexpr int Z_BALLOON = 935;

constexpr engine::Vec2 MIDDLE{0.5F, 0.5F};
constexpr engine::Vec2 GLOW{2696, 1266};
constexpr engine::Vec2 BALLOON{2696, 1341};
constexpr engine::Vec2 SIGN{2527, 1123};
// Wherever the house of a skin stands.
constexpr engine::Rect TOUCHED{2578, 1183, 238, 268};

// The middle of each skin's picture, on the drawing of the ground: from its upper left corner.
constexpr struct {
  int x, y;
} PLACES[] = {{1810, 1147}, {1830, 1138}, {1806, 1135}, {1811, 1129}, {1813, 1152}};

// Scales a place on the drawing to the map and turns y round, as the drawing counts it from the
// top. Skin 0 at 1810, 1147 lands on 2696, 1342: 1810 * 1.49 and (2048 - 1147) * 1.49, both cut to
// whole numbers. The skin must be an index of PLACES.
engine::Vec2 placeOf(int skin) {
  constexpr double scale = 1.49;
  constexpr int height = 2048;
  const auto onMap = [](int pixels) { return static_cast<float>(static_cast<int>(pixels * scale)); };
  return {onMap(PLACES[skin].x), onMap(height - PLACES[skin].y)};
}

constexpr engine::Color GREY{150, 150, 150};

// By FoodStoreManager::Booster.
constexpr const char* BALLOONS[] = {"ui/08COOK/COOK_cooking_BG2.png", "ui/08COOK/COOK_cooking_BG3.png",
                                    "ui/08COOK/COOK_cooking_BG.png"};

}  // namespace

FoodStore::FoodStore(Shop* firstFloor)
    : MapThing(FrameOrder::STORE_SHELF, TouchOrder::STORE), m_shop(firstFloor) {
  // All shelves get their info here, so getShelfInfo returns one for each valid number.
  // FoodStoreManager::levelOf counts on that and reads the level without a test.
  for (int shelf = 0; shelf < rules::SHELVES; ++shelf)
    m_shelves[shelf] = engine::make<FoodStoreShelfInfo>(shelf);
}

// --- Its shelves ---

FoodStoreShelfInfo* FoodStore::getShelfInfo(int shelf) const {
  return shelf >= 0 && shelf < rules::SHELVES ? m_shelves[shelf].get() : nullptr;
}

Upgradable* FoodStore::upgradable(int category, int itemId) {
  return category == rules::UPGRADE_FOOD_STORE ? getShelfInfo(itemId) : nullptr;
}

// A shelf is at its best when there is no row for the level above its own; a single shelf with
// such a row makes this false.
bool FoodStore::checkUpgradeCompleted() const {
  return std::ranges::none_of(
      m_shelves, [](const auto& shelf) { return shelf->getLevelInfo(shelf->upgradeLevel + 1) != nullptr; });
}

void FoodStore::open(FoodInfo* recipe) const {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FoodStoreShelf>(recipe);
}

// --- On the map ---

bool FoodStore::isStairRepaired() const {
  // A floor without a stair counts as not repaired.
  const auto* stair = m_shop->thing<Stair>();
  return stair && stair->upgradeLevel > 0;
}

void FoodStore::draw() {
  drawFoodStore();
  if (!m_shop->restaurant->isOwn) return;
  drawSkinSign();
  addBalloon();
}

void FoodStore::drawFoodStore() {
  // The number indexes PLACES and is part of the picture's name, so one without a place falls back
  // to the first house, and the field is corrected with it.
  if (skin < 0 || skin >= std::ssize(PLACES)) skin = 0;
  // The old house has to go first, or two would stand on the layer after a change of skin.
  if (m_picture) m_picture->removeFromParent();
  const std::string night = isDark() ? "_n" : "";
  m_picture = put(m_shop->shopLayer(), "cafe/food_store" + std::to_string(skin) + night + ".png", MIDDLE,
                  placeOf(skin), Z_STORE, engine::NO_TAG);
}

void FoodStore::changeFoodStore(int worn) {
  // Unlike drawFoodStore, this ignores a number without a place and keeps the present skin.
  if (worn == skin || worn < 0 || worn >= std::ssize(PLACES)) return;
  skin = worn;
  drawFoodStore();
}

void FoodStore::drawSkinSign() {
  // The sign and the balloon are made once; a further draw replaces just the house.
  if (m_sign) return;
  m_sign = engine::readLayout("ccb/cafe/skin_sign.ccbi",
                              engine::Bindings().selector("skinClicked", this, &FoodStore::skinClicked));
  if (!m_sign) return;
  standOutdoors(*m_sign);
  m_sign->setPosition(SIGN);
  m_shop->shopLayer()->addChild(m_sign, Z_BALLOON);
}

void FoodStore::addBalloon() {
  if (m_balloon) return;
  m_balloon = engine::create<Balloon>(engine::readLayout(
      "ccb/foodStore/boost_balloon.ccbi", engine::Bindings()
                                              .member("btnBalloon", m_btnBalloon)
                                              .member("sprTime", m_sprTime)
                                              .member("sprGauge", m_sprGauge)
                                              .member("layerTimer", m_layerTimer)
                                              .member("layerTimerNumber", m_layerTimerNumber)
                                              .selector("balloonClicked", this, &FoodStore::balloonClicked)));
  if (!m_balloon) return;
  m_balloon->setPosition(BALLOON);
  // Hidden until process finds that the player can use the booster.
  m_balloon->setVisible(false);
  m_shop->shopLayer()->addChild(m_balloon, Z_BALLOON);
}

bool FoodStore::hasBooster() const {
  return m_shop->cafe() && m_kelpmoor->cafeTutorialManager->isTutorialCompleted();
}

void FoodStore::process() {
  if (m_sign) m_sign->setVisible(isStairRepaired());
  if (m_balloon) m_balloon->setVisible(hasBooster());
  // The parts that drawBoost changes are bound from the balloon's layout, so it must not run
  // without the balloon.
  if (m_balloon && hasBooster()) drawBoost();
}

// --- The booster ---

void FoodStore::drawBoost() {
  const FoodStoreManager& store = *m_kelpmoor->foodStoreManager;
  const FoodStoreManager::Booster booster = store.booster();
  const int seconds = store.boosterSeconds();
  // Called again and again, but redraws only when the state or the whole seconds change. m_seconds
  // starts at -1, which differs from the 0 of a ready booster, so the first call draws.
  if (booster == m_booster && seconds == m_seconds) return;
  m_booster = booster;
  m_seconds = seconds;

  for (const auto state : {engine::Button::State::Normal, engine::Button::State::Pressed})
    m_btnBalloon->setPicture(state, BALLOONS[booster]);
  m_sprTime->setColor(booster == FoodStoreManager::WAITING ? GREY : engine::WHITE);
  m_layerTimer->setVisible(booster != FoodStoreManager::READY);
  m_kelpmoor->qtGraphics->drawTimer(m_sprGauge, store.boosterShare(),
                                    m_kelpmoor->qtUtil->getRemainTime(seconds), m_layerTimerNumber);

  // The glow lasts as long as the run. Testing m_effect keeps the redraw of each new second from
  // adding another one.
  if (booster != FoodStoreManager::RUNNING) {
    if (m_effect) m_effect->removeFromParent();
  } else if (!m_effect) {
    m_effect =
        m_kelpmoor->qtGraphics->drawCcbi("ccb/effect/boost2.ccbi", GLOW.x, GLOW.y, m_shop->shopLayer(), 2, 2);
    if (m_effect) m_effect->setZ(Z_GLOW);
  }
}

void FoodStore::balloonClicked() {
  if (!m_shop->restaurant->isBusy()) openPopup<FoodStoreBoosterPopup>();
}

void FoodStore::skinClicked() {
  if (!m_shop->restaurant->isBusy()) openPopup<FoodStoreSkinShop>(this);
}

// --- Touches ---

bool FoodStore::shopTouchBegan(const engine::Touch& touch) {
  // press comes last because && stops at the first false: a touch beside the house, or while the
  // restaurant is busy, never reaches it.
  return m_picture && m_picture->isVisible() && !m_shop->restaurant->isBusy() &&
         TOUCHED.contains(m_shop->getScaledTouchPoint()) && press(touch);
}

// The middle of the touched area, 2697, 1317, which is the same for all skins.
HandPlace FoodStore::taught() const {
  return {m_shop->shopLayer(), {TOUCHED.x + TOUCHED.width / 2, TOUCHED.y + TOUCHED.height / 2}};
}

void FoodStore::showPress(bool on) {
  if (m_picture) m_picture->setScale(on ? 1.1F : 1);
}

void FoodStore::tapped() {
  if (isStairRepaired()) {
    // With the stair repaired but no cafe yet, a tap does nothing.
    if (m_shop->cafe()) open();
  } else {
    tell(tr("디저트 카페 식재료 상점\n\n먼저 2층 계단을 수리하세요.",
            "Dessert Cafe Food Store\n\nYou need to repair the stairs to the 2nd floor first."));
  }
}
