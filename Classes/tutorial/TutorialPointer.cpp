/*
 * Puts a hand on the screen that holds its target and keeps it there. showPointer stores the place
 * and calls follow, update calls follow again, and hidePointer clears the place and detaches the
 * hand when the target or its screen is missing.
 */
#include "tutorial/TutorialPointer.h"

#include "Kelpmoor.h"
#include "common/QtLayer.h"
#include "engine/Host.h"
#include "engine/node/Layout.h"
#include "engine/system/Log.h"

namespace {

engine::Node* screenOf(engine::Node* node) {
  while (node && !dynamic_cast<QtLayer*>(node)) node = node->parent();
  return node;
}

}  // namespace

HandPlace::HandPlace(engine::Node* button) : on(button) {
  if (button) at = {button->size().width / 2, button->size().height / 2};
}

TutorialPointer::~TutorialPointer() {
  engine::trace("yoskakelpmoor2: ~TutorialPointer called.");
}

bool TutorialPointer::init() {
  Layer::init();
  m_root = engine::readLayout("ccb/effect/sell_first.ccbi",
                              engine::Bindings().member("layerEffect", m_layerEffect));
  addChild(m_root);
  startUpdate();
  return true;
}

void TutorialPointer::showPointer(const HandPlace& place) {
  if (!place.on) return hidePointer();
  // Must be worked out before m_place is overwritten. The same place shown again lets the
  // animation run on instead of starting it over.
  const bool isNew = target() != place.on.get() || m_place.at != place.at;
  m_place = place;
  follow();
  if (isNew && m_root) engine::timelines(m_root)->play("Default Timeline");
}

void TutorialPointer::hidePointer() {
  m_place = {};
  removeFromParent();
}

void TutorialPointer::update(float) {
  m_place.on ? follow() : hidePointer();
}

void TutorialPointer::follow() {
  constexpr int belowPopups = Z_NUMBER - 1;
  constexpr float handHeight = 100;
  engine::Node* screen = screenOf(m_place.on);
  if (!screen) return hidePointer();
  if (parent() != screen) screen->addChild(this, belowPopups);
  const engine::Vec2 point = m_place.on->toScreen(m_place.at);
  setPosition(screen->fromScreen(point));
  setVisible(m_place.on->isShown());
  // With a visible height of 640, a point at y 560 reaches 660 and turns the hand over.
  const bool isAtTop = point.y + handHeight > engine::host().visibleSize().height;
  if (m_layerEffect) m_layerEffect->setScaleY(m_place.fromBelow || isAtTop ? -1 : 1);
}
