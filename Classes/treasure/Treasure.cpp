/*
 * Shows a piece of litter on a tile of the restaurant, with a signal that is renewed at intervals,
 * and lets a tap clear it. The constructor places the picture, process() advances the fading and
 * the signal, and the touch methods follow one press from beginning to end. m_position is shared
 * by the picture, the signal and the reach of a touch. Without a picture, process() and new
 * touches do nothing.
 */
#include "treasure/Treasure.h"

#include <algorithm>
#include <cmath>

#include "common/QtUtil.h"
#include "engine/node/Layout.h"
#include "engine/node/Painted.h"
#include "engine/node/Sprite.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "treasure/TreasureClearing.h"

namespace {

constexpr int BELOW_FURNITURE = 350;
constexpr int FIRST_OPACITY = 127;
constexpr int OPACITY_STEP = 2;
constexpr int SIGNAL_FRAMES = 60;

}  // namespace

Treasure::Treasure(Shop* shop, Tile tile)
    : m_shop(shop),
      m_tile(tile),
      m_look(QtUtil::MakeRand(1, 3)),
      m_position(shop->getTileXY(tile.x, tile.y) + engine::Vec2{Shop::TILE_WIDTH, -Shop::TILE_HEIGHT}) {
  auto* picture = engine::create<engine::Sprite>(this->picture());
  engine::Node* layer = shop->shopLayer();
  if (!picture || !layer) return;
  picture->setFlippedX(QtUtil::MakeRand(0, 1) == 0);
  // In the player's own restaurant it fades in: from 127, steps of 2 reach 255 after 64 calls of
  // process().
  if (shop->restaurant->isOwn) picture->setOpacity(FIRST_OPACITY);
  picture->setAnchor(0.5F, 0.5F);
  picture->setPosition(m_position);
  // The signal is added without this deduction, so it is sorted above the picture.
  layer->addChild(picture, shop->getSortIndex(tile.x, tile.y) - BELOW_FURNITURE);
  m_picture = picture;
}

std::string Treasure::picture() const {
  // Look 2 gives "cafe/trash_02.png" in shop number 1 and "character/dish/garbage_02.png" in the
  // others.
  return (m_shop->number() == 1 ? "cafe/trash_0" : "character/dish/garbage_0") + std::to_string(m_look) +
         ".png";
}

void Treasure::process() {
  if (!m_picture) return;
  // Capped as an int before the cast, because 256 would become 0 in eight bits.
  m_picture->setOpacity(static_cast<std::uint8_t>(std::min(m_picture->opacity() + OPACITY_STEP, 255)));
  // The counter runs from 0 to 59, so a new signal replaces the old one every 60 calls, beginning
  // with the first.
  if (m_signalCounter == 0) setSignal();
  m_signalCounter = (m_signalCounter + 1) % SIGNAL_FRAMES;
}

void Treasure::setSignal() {
  if (m_signal) m_signal->removeFromParent();
  engine::Node* signal = engine::readLayout("ccb/effect/treasure_signal.ccbi");
  if (!signal || !m_shop) return;
  signal->setPosition(m_position);
  m_shop->shopLayer()->addChild(signal, m_shop->getSortIndex(m_tile.x, m_tile.y));
  m_signal = signal;
}

void Treasure::remove() {
  if (m_picture) m_picture->removeFromParent();
  if (m_signal) m_signal->removeFromParent();
}

// --- Touches ---

bool Treasure::isUnderFinger() const {
  // Asks about the picture itself at that point, where shopTouchBegan() accepts a whole box around
  // it.
  return m_picture && m_shop &&
         engine::isPaintedAt(*m_picture, m_shop->shopLayer()->toScreen(m_shop->getScaledTouchPoint()));
}

bool Treasure::shopTouchBegan(const engine::Touch& touch) {
  if (!m_picture || !m_shop) return false;
  // Its neighbours' tiles lead to it as well: it may lie behind something.
  constexpr engine::Vec2 reach{2 * Shop::TILE_WIDTH, 2 * Shop::TILE_HEIGHT};
  const engine::Vec2 away = m_shop->getScaledTouchPoint() - m_position;
  // The box reaches two tile widths to either side and two tile heights up and down.
  if (std::abs(away.x) > reach.x || std::abs(away.y) > reach.y) return false;
  m_press.begin(touch.position);
  m_picture->setScale(1.1F);
  return true;
}

bool Treasure::shopTouchMoved(const engine::Touch& touch) {
  // Once the press no longer holds, the picture shrinks back while the finger is still down.
  if (!m_press.follow(touch.position) && m_picture) m_picture->setScale(1);
  return static_cast<bool>(m_press);
}

bool Treasure::shopTouchEnded(const engine::Touch& touch) {
  // The result is taken before end() closes the press.
  const bool tapped = m_press.follow(touch.position);
  m_press.end();
  if (m_picture) m_picture->setScale(1);
  // Comes last: after it only the local result is used, and no member is read.
  if (tapped && m_shop) TreasureClearing::clear(this, m_shop, m_position);
  return tapped;
}
