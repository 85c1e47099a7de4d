/*
 * Shows the state of an oven through two balloons, smoke, a boost effect and the stirring motion.
 * setStatus() is the centre: it hangs the balloons on the right node, hides both and then shows
 * the one that fits. While a dish is carried, its balloon moves over to the shop's map and
 * foodMoveStop() brings it back. Decorating switches all of this off until exitDeco().
 */
#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "deco/ItemEffect.h"
#include "deco/OvenDeco.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "user/UserManager.h"

namespace {

constexpr engine::Vec2 OVER_OVEN{100, 60};
constexpr engine::Vec2 OVER_CHEF{80, Shop::TILE_HEIGHT + 75};
constexpr engine::Vec2 OVER_TRAINING{80, Shop::TILE_HEIGHT + 89};
constexpr int DISH_Y = 96;
constexpr int Z_CARRIED = 2100;

constexpr ItemEffect SMOKE{"ccb/effect/riseSmoke.ccbi", {100, 70}, 1};
constexpr ItemEffect BOOST{"ccb/effect/boost.ccbi", {100, 65}, -1};

// Leaves the balloon hidden in every case, so the caller has to show the one it wants afterwards.
void hang(engine::Node* balloon, engine::Node* on) {
  if (!balloon || !on) return;
  if (balloon->parent() != on) on->addChild(balloon);
  balloon->setVisible(false);
}

}  // namespace

// --- Balloons ---

void OvenDeco::hangBalloons() {
  // The pointers are weak: a balloon that went away with the node it hung on is null here and gets
  // read again.
  if (!m_emptyBalloon) {
    m_emptyBalloon = engine::readLayout(
        "ccb/effect/balloon_ovenDeco_03.ccbi",
        engine::Bindings().selector("balloon01Clicked", this, &OvenDeco::balloon01Clicked));
  }
  if (!m_foodBalloon) {
    m_foodBalloon = engine::readLayout("ccb/effect/balloon_ovenDeco_04.ccbi",
                                       engine::Bindings()
                                           .member("btnBalloon02", m_btnBalloon02)
                                           .member("layerIcon", m_layerIcon)
                                           .member("layerTimer", m_layerTimer)
                                           .member("sprGauge", m_sprGauge)
                                           .member("layerTimerNumber", m_layerTimerNumber)
                                           .selector("balloon02Clicked", this, &OvenDeco::balloon02Clicked));
  }
  // Directions 1 and 2 put it on the oven's picture, 0 and 3 on the chef's front node.
  engine::Node* holder = isChefAtFront() ? m_picture.get() : chef->front.node.get();
  hang(m_emptyBalloon, holder);
  hang(m_foodBalloon, holder);
  placeBalloons();
}

void OvenDeco::placeBalloons() const {
  // The place is relative to the holder chosen in hangBalloons(), so both must go by
  // isChefAtFront(). During training the balloon sits 14 higher, at 89 instead of 75 above the
  // tile height, to leave room for the training time.
  const engine::Vec2 place = isChefAtFront() ? OVER_OVEN : chef->upgrading ? OVER_TRAINING : OVER_CHEF;
  for (engine::Node* balloon : {m_emptyBalloon.get(), m_foodBalloon.get()}) {
    // One that is carried to a food table isn't here.
    if (balloon && balloon->parent() != getShop()->shopLayer()) balloon->setPosition(place);
  }
}

HandPlace OvenDeco::taught() const {
  engine::Node* balloon = m_emptyBalloon && m_emptyBalloon->isVisible() ? m_emptyBalloon : m_foodBalloon;
  return {balloon, {0, 129}};
}

void OvenDeco::drawCookingInfo() {
  const int status = workStatus();
  // With an unchanged status only the balloon needs drawing again, for instance when another dish
  // moved up to first place. Otherwise the chef has to learn the new status.
  if (status == chef->status) {
    setStatus(status);
  } else {
    chef->setStatus(status);
  }
}

void OvenDeco::setStatus(int status) {
  if (m_decorating) return;
  // No time left equals -1, so the next drawCookingTimer() draws even if the second is the same as
  // before.
  m_drawnTime = -1;
  SMOKE.show(m_smoke, shownPicture(), status == ChefInfo::COOKING);
  if (status == ChefInfo::COOKING) stir();
  // Friends' dishes are their own business.
  if (!getShop()->restaurant->isOwn) return;
  hangBalloons();
  if (status == ChefInfo::IDLE) {
    if (m_emptyBalloon) m_emptyBalloon->setVisible(true);
    return;
  }
  if (!m_foodBalloon || !m_btnBalloon02 || !m_layerTimer) return;
  m_foodBalloon->setVisible(true);
  m_btnBalloon02->setPicture(engine::Button::State::Normal, status == ChefInfo::READY
                                                                ? "ui/08COOK/COOK_cooking_BG2.png"
                                                                : "ui/08COOK/COOK_cooking_BG.png");
  drawFood();
  const CookingInfo* first = getCookingInfo(0);
  // The end must lie ahead of the server's time: with an endTime of 500 the timer shows at 499 and
  // is gone at 500.
  m_layerTimer->setVisible(first && first->status == CookingInfo::COOKING &&
                           first->endTime > m_kelpmoor->userManager->getServerTimeSecs());
}

void OvenDeco::drawFood() {
  if (!m_layerIcon) return;
  m_layerIcon->removeAllChildren();
  if (const FoodInfo* dish = getFoodInfo(0)) dish->drawSmallFood(0, DISH_Y, m_layerIcon, true);
}

void OvenDeco::drawCookingTimer(int secondsLeft, float progress) {
  if (secondsLeft == m_drawnTime) return;
  m_drawnTime = secondsLeft;
  m_kelpmoor->qtGraphics->drawTimer(m_sprGauge, progress, m_kelpmoor->qtUtil->getRemainTime(secondsLeft),
                                    m_layerTimerNumber);
}

// --- Carrying the dish away ---

void OvenDeco::foodMoveStart() {
  engine::Node* map = getShop()->shopLayer();
  if (!m_foodBalloon || !m_btnBalloon02 || !map) return;
  // Taken while the balloon still hangs on its old node, since its place on the screen depends on
  // that. Converted to the map's coordinates, it keeps the balloon from jumping when the parent
  // changes.
  const engine::Vec2 place = map->fromScreen(m_foodBalloon->toScreen(engine::Vec2{}));
  m_btnBalloon02->setTakesTouches(false);
  map->addChild(m_foodBalloon, Z_CARRIED);
  m_foodBalloon->setPosition(place);
  m_foodBalloon->setVisible(true);
}

// The dish hangs above the finger, which would hide it.
void OvenDeco::foodMoveTo(engine::Vec2 finger) {
  const engine::Node* map = m_foodBalloon ? m_foodBalloon->parent() : nullptr;
  if (map) m_foodBalloon->setPosition(map->fromScreen(finger));
}

void OvenDeco::foodMoveStop() {
  if (m_btnBalloon02) m_btnBalloon02->setTakesTouches(true);
  // The parent is the map now, so this hangs the balloon back on the oven or chef and hides it;
  // setStatus() then shows it again if there is a dish.
  hangBalloons();
  setStatus(chef->status);
}

void OvenDeco::foodIsMoved() const {
  if (m_foodBalloon) m_foodBalloon->setVisible(false);
}

// --- Movements and effects ---

void OvenDeco::stir() {
  constexpr const char* cooking = "cooking";
  engine::Timelines* motion = floor == 0 ? engine::timelines(shownPicture()) : nullptr;
  // Status changes and redraws come here repeatedly; a motion that already runs isn't started
  // over.
  if (motion && motion->running() != cooking) motion->play(cooking);
}

void OvenDeco::drawBoost(bool on) {
  BOOST.show(m_boost, shownPicture(), on && !m_decorating);
}

void OvenDeco::enterDeco() {
  // From here on setStatus() returns at once, so a dish that finishes meanwhile can't bring a
  // balloon or smoke back.
  m_decorating = true;
  for (engine::Node* balloon : {m_emptyBalloon.get(), m_foodBalloon.get()}) {
    if (balloon) balloon->setVisible(false);
  }
  SMOKE.show(m_smoke, nullptr, false);
  drawBoost(false);
}

void OvenDeco::exitDeco() {
  // Has to be cleared before the status is set again, as setStatus() does nothing while it stands.
  m_decorating = false;
  chef->setStatus(chef->status);
}
