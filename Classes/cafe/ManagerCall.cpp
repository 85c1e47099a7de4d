#include "cafe/ManagerCall.h"

#include <cstdlib>

#include "character/manager/ManagerInfo.h"
#include "shop/ShopTags.h"

void ManagerCall::process() {
  if (!m_called || !m_cafe) return;
  if (m_cafe->manager->isAt(*m_called)) {
    setBrightness(255);
    m_called.reset();
    return;
  }
  constexpr int steps = 16;  // down, and as many up
  constexpr int darker = 10;
  const int step = m_frame++ % (2 * steps);
  setBrightness(255 - darker * (step < steps ? step : 2 * steps - 1 - step));
}

void ManagerCall::setBrightness(int brightness) const {
  engine::Node* ground = m_cafe->shopLayer()->child(TAG_FLOOR + MAX_TILES * m_called->x + m_called->y);
  const auto part = static_cast<std::uint8_t>(brightness);
  if (ground) ground->setColor({part, part, part});
}

Tile ManagerCall::underFinger() const {
  const engine::Vec2 finger = m_cafe->getScaledTouchPoint();
  return m_cafe->getTilePos(static_cast<int>(finger.x), static_cast<int>(finger.y));
}

bool ManagerCall::shopTouchBegan(const engine::Touch& touch) {
  if (!m_cafe || !m_cafe->isShown()) return false;
  m_pressed = underFinger();
  if (!m_cafe->isInside(m_pressed) || m_cafe->getTouchMap(m_pressed.x, m_pressed.y)) return false;
  m_press.begin(touch.position);
  return true;
}

bool ManagerCall::shopTouchEnded(const engine::Touch&) {
  if (!m_press) return false;
  m_press.end();
  if (m_called) setBrightness(255);
  m_called = m_pressed;
  m_frame = 0;
  m_cafe->manager->setManagerPosition(m_pressed);
  return true;
}
