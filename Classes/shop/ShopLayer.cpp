#include "shop/ShopLayer.h"

#include <algorithm>
#include <cmath>

#include "Kelpmoor.h"

namespace {

constexpr float MAX_SCALE = 1.5F;
constexpr float ZOOM_PER_UNIT = 0.003F;  // of finger distance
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
  const auto lowest = [](float scale, int map, int screen) {
    return -std::trunc(scale * static_cast<float>(map) - static_cast<float>(screen));
  };
  const auto within = [](float value, float least) { return std::max(std::min(value, 0.0F), least); };
  Layer::setPosition({within(position.x, lowest(scaleX(), Kelpmoor::SHOP_WIDTH, Kelpmoor::SCREEN_WIDTH)),
                      within(position.y, lowest(scaleY(), Kelpmoor::SHOP_HEIGHT, Kelpmoor::SCREEN_HEIGHT))});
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
    zoom(touches[0], touches[1]);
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

void ShopLayer::zoom(const engine::Touch& first, const engine::Touch& second) {
  m_pinching = true;
  const float distance =
      std::hypot(first.position.x - second.position.x, first.position.y - second.position.y);
  const float change = distance - static_cast<float>(m_fingerDistance);
  if (m_fingerDistance != 0 && distance > CLOSEST_FINGERS && change != 0) {
    const float before = scaleX();
    float scale = before + ZOOM_PER_UNIT * change;
    scale = change < 0 ? std::max(scale, Kelpmoor::MIN_SCR_RATIO) : std::min(scale, MAX_SCALE);
    // What lies between the fingers stays there.
    const engine::Vec2 middle = (fromScreen(first.position) + fromScreen(second.position)) * 0.5F;
    setScale(scale);
    setPosition(position() + middle * (before - scale));
  }
  m_fingerDistance = static_cast<int>(distance);
}
