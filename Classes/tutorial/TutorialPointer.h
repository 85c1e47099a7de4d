#pragma once

#include "engine/node/Scene.h"
#include "tutorial/HandPlace.h"

// The one hand that shows a new player where to tap. It points down at its place; at the top of the screen it
// points up from below.
class TutorialPointer : public engine::Layer {
 public:
  ~TutorialPointer() override;
  bool init();

  // Moves it there, unless it is there already.
  void showPointer(const HandPlace& place);
  void hidePointer() { removeFromParent(); }
  int framesAway = 0;  // that its place on the map has been out of free view

 private:
  engine::Ref<engine::Node> m_root;
  engine::Weak<engine::Node> m_layerEffect;
};
