#pragma once

#include "engine/node/Scene.h"
#include "tutorial/HandPlace.h"

// The one hand that shows a new player where to tap. It points down at its place; at the top of the screen it
// points up from below. It lies above the whole screen on which the place is, and below what opens over that.
class TutorialPointer : public engine::Layer {
 public:
  ~TutorialPointer() override;
  bool init();

  // Moves it there, unless it is there already, and from then on with the place.
  void showPointer(const HandPlace& place);
  void hidePointer();
  void update(float seconds) override;
  // What it points at; none while it is away.
  engine::Node* target() const { return parent() ? m_place.on.get() : nullptr; }
  int framesAway = 0;  // that its place on the map has been out of free view

 private:
  void follow();

  HandPlace m_place;
  engine::Ref<engine::Node> m_root;
  engine::Weak<engine::Node> m_layerEffect;
};
