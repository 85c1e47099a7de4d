#include "common/QtEffect.h"

bool QtEffect::init(std::string_view layout, engine::Vec2 position, const engine::Bindings& bindings) {
  Layer::init();
  m_root = engine::readLayout(layout, bindings);
  if (!m_root) return false;
  m_root->setPosition(position);
  addChild(m_root);
  engine::timelines(m_root)->setCompleted(engine::Callback<>(this, &QtEffect::onCompleted));
  return true;
}

void QtEffect::onCompleted() {
  engine::timelines(m_root)->setCompleted(nullptr);
  removeFromParent();
}
