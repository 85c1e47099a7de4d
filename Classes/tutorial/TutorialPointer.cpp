#include "tutorial/TutorialPointer.h"

#include "Kelpmoor.h"
#include "engine/Host.h"
#include "engine/node/Layout.h"

bool TutorialPointer::init() {
  Layer::init();
  m_root = engine::readLayout("ccb/effect/sell_first.ccbi",
                              engine::Bindings().member("layerEffect", m_layerEffect));
  addChild(m_root);
  return true;
}

void TutorialPointer::showPointer(engine::Node* button) {
  if (!button) return;
  constexpr float handHeight = 100;
  const engine::Vec2 middle{button->size().width / 2, button->size().height / 2};
  const bool isAtTop = button->toScreen(middle).y + handHeight > engine::host().visibleSize().height;
  showPointer(button, middle.x, middle.y, isAtTop);
}

void TutorialPointer::showPointer(engine::Node* layer, float x, float y, bool flipped) {
  hidePointer();
  if (!layer) return;
  setPosition(x, y);
  layer->addChild(this);
  if (m_root) engine::timelines(m_root)->play("Default Timeline");
  if (!m_layerEffect) return;
  m_layerEffect->setScaleY(flipped ? -1 : 1);
}
