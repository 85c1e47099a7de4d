#pragma once

#include "engine/node/Scene.h"

// The one hand that shows a new player where to tap. It points down at its place; flipped, it points up from
// below.
class TutorialPointer : public engine::Layer {
 public:
  bool init();

  // Moves the hand to a point of that layer; without a layer it only hides.
  void showPointer(engine::Node* layer, float x, float y, bool flipped = false);
  // Into the middle of a button, from below when it is at the top of the screen.
  void showPointer(engine::Node* button);
  void hidePointer() { removeFromParent(); }

 private:
  engine::Ref<engine::Node> m_root;
  engine::Weak<engine::Node> m_layerEffect;
};
