/*
 * Moves and scales the map under fingers and mouse wheel. One moving finger goes to pan and two to
 * pinch; pinch and the wheel both end in zoom. Changes of place and scale go through setPosition
 * and setScale, which keep the limits. beginTouch and endTouch reset the finger distance, so a new
 * pinch starts by measuring.
 */
#include "shop/ShopLayer.h"

#include <algorithm>
#include <cmath>

#include "Kelpmoor.h"

namespace {

constexpr float MAX_SCALE = 1.5F;
constexpr float ZOOM_PER_UNIT = 0.003F;  // of finger distance
constexpr float ZOOM_PER_NOTCH = 0.1F;   // of the wheel
constexpr float CLOSEST_FINGERS = 10;    // nearer ones give no usable distance

engine::Vec2 whole(engine::Vec2 point) {
  return {std::trunc(point.x), std::trunc(point.y)};
}

}  // namespace

bool ShopLayer::init() {
  Layer::init();
  setSize({Kelpmoor::SHOP_WIDTH, Kelpmoor::SHOP_HEIGHT});
  return true;
}

void ShopLayer::setPosition(engine::Vec2 position) {
  // The layer's corner runs from 0 down to minus what overhangs the screen: a 3051 map at scale
  // 0.5 on an 800 screen gives -725.
  const auto lowest = [](float scale, int map, int screen) {
    return -std::trunc(scale * static_cast<float>(map) - static_cast<float>(screen));
  };
  const auto within = [](float value, float least) { return std::max(std::min(value, 0.0F), least); };
  Layer::setPosition({within(position.x, lowest(scaleX(), Kelpmoor::SHOP_WIDTH, Kelpmoor::SCREEN_WIDTH)),
                      within(position.y, lowest(scaleY(), Kelpmoor::SHOP_HEIGHT, Kelpmoor::SCREEN_HEIGHT))});
}

void ShopLayer::setScale(float x, float y) {
  Layer::setScale(std::max(x, Kelpmoor::MIN_SCR_RATIO), std::max(y, Kelpmoor::MIN_SCR_RATIO));
  // The limits depend on the scale, so the old position has to be limited anew.
  setPosition(position());
}

void ShopLayer::addChild(engine::Node* node, int z, engine::Vec2 position) {
  if (!node) return;
  node->setPosition(position);
  addChild(node, z);
}

// --- Pan and zoom ---

void ShopLayer::beginTouch(std::span<const engine::Touch> touches) {
  m_panning = touches.front().id == 0;
  m_finger = whole(touches.front().position);
  m_fingerDistance = 0;
}

void ShopLayer::moveTouch(std::span<const engine::Touch> touches) {
  if (touches.size() > 1) {
    pinch(touches[0], touches[1]);
  } else if (!m_pinching) {
    pan(touches.front());
  }
}

void ShopLayer::endTouch() {
  m_panning = m_pinching = false;
  m_fingerDistance = 0;
}

void ShopLayer::pan(const engine::Touch& touch) {
  if (touch.id != 0) return;
  // A finger that something on the map has let go of pans from there.
  if (m_panning) setPosition(position() + whole(touch.position - m_finger));
  m_panning = true;
  m_finger = whole(touch.position);
}

void ShopLayer::pinch(const engine::Touch& first, const engine::Touch& second) {
  // Stays set until endTouch, so the finger left after a pinch doesn't pan.
  m_pinching = true;
  const float distance =
      std::hypot(first.position.x - second.position.x, first.position.y - second.position.y);
  // From 100 to 150 units apart, the scale grows by 0.15.
  const float change = distance - static_cast<float>(m_fingerDistance);
  if (m_fingerDistance != 0 && distance > CLOSEST_FINGERS && change != 0)
    zoom(scaleX() + ZOOM_PER_UNIT * change, (first.position + second.position) * 0.5F);
  m_fingerDistance = static_cast<int>(distance);
}

void ShopLayer::wheelTurned(engine::Vec2 pointer, float notches) {
  zoom(scaleX() + ZOOM_PER_NOTCH * notches, pointer);
}

void ShopLayer::zoom(float scale, engine::Vec2 about) {
  const engine::Vec2 place = fromScreen(about);
  const engine::Vec2 corner = position();
  const float before = scaleX();
  setScale(scale < before ? scale : std::min(scale, MAX_SCALE));
  // A place is seen at corner + place * scale. With corner -100, place 500 and scale 1 to 1.2, the
  // corner goes to -200 and the place stays at 400. setScale may limit the scale and move the
  // layer, so scaleX() is read again and corner was saved before.
  setPosition(corner + place * (before - scaleX()));
}

void ShopLayer::keepMiddle(engine::Size screenBefore) {
  const engine::Vec2 middle = fromScreen({screenBefore.width / 2, screenBefore.height / 2});
  // Applies the smallest scale again; middle is taken first, since this may move the layer.
  setScale(scaleX());
  setPosition(
      engine::Vec2{static_cast<float>(Kelpmoor::SCREEN_WIDTH), static_cast<float>(Kelpmoor::SCREEN_HEIGHT)} *
          0.5F -
      middle * scaleX());
}
