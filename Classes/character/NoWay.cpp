/*
 * Shows a balloon for a limited number of process() calls: show() sets the count, process() takes
 * one off, and refresh() turns the rest into visibility.
 */
#include "character/NoWay.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "engine/node/Layout.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"

// Null when the floor has no map or the balloon can't be made; otherwise the map holds it.
NoWay* NoWay::over(Shop& floor, engine::Callback<> clicked) {
  engine::Node* map = floor.shopLayer();
  auto* balloon = map ? engine::create<NoWay>(&floor, clicked) : nullptr;
  if (balloon) map->addChild(balloon, 700);
  return balloon;
}

bool NoWay::init(Shop* floor, engine::Callback<> clicked) {
  Layer::init();
  m_floor = floor;
  m_clicked = clicked;
  engine::Weak<engine::Layer> icon;
  const auto balloon = engine::readLayout(
      "ccb/etc/balloon.ccbi",
      engine::Bindings().member("layerIcon", icon).selector("balloonClicked", this, &NoWay::balloonClicked));
  if (!balloon) return false;
  addChild(balloon);
  m_kelpmoor->qtGraphics->drawImage("ui/00COM/COM_close.png", 47, 63, icon, 0.7F, 0.7F);
  return true;
}

void NoWay::show() {
  constexpr int frames = 60;
  m_frames = frames;
  refresh();
}

void NoWay::hide() {
  m_frames = 0;
  refresh();
}

void NoWay::process() {
  if (m_frames > 0) --m_frames;
  refresh();
}

void NoWay::refresh() {
  // Time alone isn't enough: the floor must still exist and its restaurant must want balloons.
  setVisible(m_frames > 0 && m_floor && m_floor->restaurant->showsBalloons());
}

void NoWay::follow(engine::Vec2 foot) {
  setPosition(foot + engine::Vec2{0, 40});
}
