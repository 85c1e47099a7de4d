#include "tutorial/TutorialPointer.h"

#include "Kelpmoor.h"
#include "engine/Host.h"
#include "engine/node/Layout.h"
#include "engine/system/Log.h"

HandPlace::HandPlace(engine::Node* button) : on(button) {
  if (button) at = {button->size().width / 2, button->size().height / 2};
}

TutorialPointer::~TutorialPointer() {
  engine::log("yoskakelpmoor2: ~TutorialPointer called.");
}

bool TutorialPointer::init() {
  Layer::init();
  m_root = engine::readLayout("ccb/effect/sell_first.ccbi",
                              engine::Bindings().member("layerEffect", m_layerEffect));
  addChild(m_root);
  return true;
}

void TutorialPointer::showPointer(const HandPlace& place) {
  constexpr float handHeight = 100;
  if (!place.on) return hidePointer();
  if (parent() == place.on && position() == place.at) return;
  setPosition(place.at);
  place.on->addChild(this, Z_ALERT);
  if (m_root) engine::timelines(m_root)->play("Default Timeline");
  const bool isAtTop = place.on->toScreen(place.at).y + handHeight > engine::host().visibleSize().height;
  if (m_layerEffect) m_layerEffect->setScaleY(place.fromBelow || isAtTop ? -1 : 1);
}
