#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "deco/OvenDeco.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

namespace {

constexpr engine::Vec2 OVER_OVEN{100, 60};
constexpr engine::Vec2 OVER_CHEF{80, Shop::TILE_HEIGHT + 75};
constexpr int DISH_Y = 96;

void hang(engine::Node* balloon, engine::Node* on, engine::Vec2 at) {
  if (!balloon || !on) return;
  if (balloon->parent() != on) {
    const engine::Ref<engine::Node> held = balloon;
    balloon->removeFromParent();
    on->addChild(balloon);
  }
  balloon->setPosition(at);
  balloon->setVisible(false);
}

}  // namespace

void OvenDeco::drawItem(Shop* shop) {
  ItemInfo::drawItem(shop);
  chef->shop = shop;
  drawCookingInfo();
}

void OvenDeco::drawCookingInfo() {
  const bool cooks = std::ranges::any_of(
      cookings, [](const auto& cooking) { return cooking->status == CookingInfo::COOKING; });
  chef->setStatus(cookings.empty() ? ChefInfo::IDLE : cooks ? ChefInfo::COOKING : ChefInfo::READY);
}

void OvenDeco::checkBalloon() {
  if (!m_emptyBalloon) m_emptyBalloon = engine::readLayout("ccb/effect/balloon_ovenDeco_03.ccbi");
  if (!m_foodBalloon) {
    m_foodBalloon = engine::readLayout("ccb/effect/balloon_ovenDeco_04.ccbi",
                                       engine::Bindings()
                                           .member("btnBalloon02", m_btnBalloon02)
                                           .member("layerIcon", m_layerIcon)
                                           .member("layerTimer", m_layerTimer)
                                           .member("sprGauge", m_sprGauge)
                                           .member("layerTimerNumber", m_layerTimerNumber));
  }
  engine::Node* holder = isChefAtFront() ? m_picture.get() : chef->front.node.get();
  const engine::Vec2 place = isChefAtFront() ? OVER_OVEN : OVER_CHEF;
  hang(m_emptyBalloon, holder, place);
  hang(m_foodBalloon, holder, place);
}

void OvenDeco::setStatus(int status) {
  m_drawnTime = -1;
  if (status == ChefInfo::COOKING) stir();
  // Friends' dishes are their own business.
  if (m_kelpmoor->m_bVisiting) return;
  checkBalloon();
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

void OvenDeco::stir() {
  constexpr const char* cooking = "cooking";
  engine::Timelines* motion = floor == 0 && m_picture ? engine::timelines(m_picture) : nullptr;
  if (motion && motion->running() != cooking) motion->play(cooking);
}
