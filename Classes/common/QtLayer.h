#pragma once

#include "engine/base/Callback.h"
#include "engine/node/Scene.h"

namespace engine {
class ShapeNode;
}

// Base of every screen and popup: it can keep touches from what lies below, stand on a dark backdrop that
// only the topmost such layer shows, and answer the back key.
class QtLayer : public engine::Layer {
 public:
  ~QtLayer() override;
  bool init();

  // Hears single touches; with `swallow` none of them reaches anything below.
  void setEventListener(bool swallow);
  bool touchBegan(const engine::Touch&) override { return true; }

  // The backdrop, made once when the layer opens (Kelpmoor::pushBlackObject).
  void addBlack();
  void drawBlack(bool visible);

  virtual void backKeyClicked() {}
  // The restaurant's screen has another size. For what always stands on it; popups keep theirs until they
  // close.
  virtual void screenResized() {}
  // Takes the layer off the screen and its entries off the root's stacks at once.
  void close();

  // Lays a layout out for the whole screen, and adds it.
  void addLayout(engine::Node* root);

 protected:
  void drawStep() override;

 private:
  engine::Weak<engine::ShapeNode> m_black;
};
