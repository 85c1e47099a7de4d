/*
 * Follows the tile to which the manager is called and makes it blink, frame by frame. A tap only
 * passes its tile on to the manager; process then notices the change, so calls from elsewhere
 * blink too.
 */
#include "cafe/ManagerCall.h"

#include <algorithm>

#include "character/manager/ManagerInfo.h"
#include "deco/FloorTile.h"
#include "shop/ShopTags.h"

void ManagerCall::process() {
  if (!m_cafe) return;
  const std::optional<Tile>& called = m_cafe->manager->calledTo();
  if (called != m_blinking) {
    // The old tile has to be white again before it is forgotten, or it would stay dark.
    if (m_blinking) setBlinking(*m_blinking, false);
    m_blinking = called;
    m_frame = 0;
  }
  if (!m_blinking) return;
  setBlinking(*m_blinking, true);
  ++m_frame;
}

void ManagerCall::setBlinking(Tile tile, bool on) const {
  const auto& tiles = m_cafe->floorTileList;
  const auto rug = std::ranges::find(tiles, tile, [](const auto& one) { return one->getTile(); });
  // What lies on the tile blinks by itself. Only a bare tile is tinted here, with 255 as its full
  // brightness.
  if (rug != tiles.end()) return on ? (*rug)->blink() : (*rug)->stopBlinking();
  engine::Node* ground = m_cafe->shopLayer()->child(TAG_FLOOR + MAX_TILES * tile.x + tile.y);
  const auto part = static_cast<std::uint8_t>(on ? ItemInfo::brightnessAt(m_frame) : 255);
  if (ground) ground->setColor({part, part, part});
}

Tile ManagerCall::underFinger() const {
  const engine::Vec2 finger = m_cafe->getScaledTouchPoint();
  return m_cafe->getTilePos(static_cast<int>(finger.x), static_cast<int>(finger.y));
}

bool ManagerCall::shopTouchBegan(const engine::Touch& touch) {
  if (!m_cafe || !m_cafe->isShown()) return false;
  m_pressed = underFinger();
  return m_cafe->isInside(m_pressed) && !m_cafe->getTouchMap(m_pressed.x, m_pressed.y) && press(touch);
}

void ManagerCall::tapped() {
  m_cafe->manager->setManagerPosition(m_pressed);
}
