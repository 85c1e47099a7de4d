/*
 * Loads a layout, adds it at a position and listens for the end of its timeline, upon which the
 * effect removes itself.
 */
#include "common/QtEffect.h"

#include "Kelpmoor.h"

bool QtEffect::init(std::string_view layout, engine::Vec2 position, const engine::Bindings& bindings) {
  Layer::init();
  m_root = engine::readLayout(layout, bindings);
  if (!m_root) return false;
  m_root->setPosition(position);
  addChild(m_root);
  engine::timelines(m_root)->setCompleted(engine::Callback<>(this, &QtEffect::onCompleted));
  return true;
}

bool QtEffect::initCentered(std::string_view layout, const engine::Bindings& bindings) {
  const engine::Vec2 center{static_cast<float>(Kelpmoor::SCREEN_WIDTH / 2),
                            static_cast<float>(Kelpmoor::SCREEN_HEIGHT / 2)};
  return init(layout, center, bindings);
}

void QtEffect::onCompleted() {
  // The callback is taken off first, and the removal comes last, since it may release this object.
  engine::timelines(m_root)->setCompleted(nullptr);
  removeFromParent();
}
