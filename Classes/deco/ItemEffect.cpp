#include "deco/ItemEffect.h"

#include "engine/node/Layout.h"

void ItemEffect::show(engine::Weak<engine::Node>& node, engine::Node* on, bool visible) const {
  if (node && (!visible || node->parent() != on)) {
    node->removeFromParent();
    node = nullptr;
  }
  if (!visible || node || !on) return;
  node = engine::readLayout(layout);
  if (!node) return;
  node->setPosition(place);
  on->addChild(node, z);
}
