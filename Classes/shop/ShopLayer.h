#pragma once

#include "engine/node/Scene.h"

// The map that the player pans and zooms: 3051 x 3051, always covering the screen.
class ShopLayer : public engine::Layer {
 public:
  static constexpr float MAX_SCALE = 1.5F;

  bool init();
  // Kept within the world's edges.
  void setPosition(engine::Vec2 position) override;
  using Node::setPosition;
  // Just as it is, for a pinch whose scale changes next.
  void setPlainPosition(engine::Vec2 position) { Node::setPosition(position); }
  using Node::addChild;
  void addChild(engine::Node* node, int z, engine::Vec2 position);
};
