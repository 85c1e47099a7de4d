#include "shop/ShopLayer.h"

#include <algorithm>

#include "Kelpmoor.h"

bool ShopLayer::init() {
  Layer::init();
  setSize({Kelpmoor::SHOP_WIDTH, Kelpmoor::SHOP_HEIGHT});
  return true;
}

void ShopLayer::setPosition(engine::Vec2 position) {
  const float left = static_cast<float>(Kelpmoor::SCREEN_WIDTH) - Kelpmoor::SHOP_WIDTH * scaleX();
  const float bottom = static_cast<float>(Kelpmoor::SCREEN_HEIGHT) - Kelpmoor::SHOP_HEIGHT * scaleY();
  Layer::setPosition({std::clamp(position.x, std::min(left, 0.0F), 0.0F),
                      std::clamp(position.y, std::min(bottom, 0.0F), 0.0F)});
}

void ShopLayer::addChild(engine::Node* node, int z, engine::Vec2 position) {
  if (!node) return;
  node->setPosition(position);
  addChild(node, z);
}
