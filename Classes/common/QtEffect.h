#pragma once

#include <string_view>

#include "engine/node/Layout.h"
#include "engine/node/Scene.h"

// A layout that plays its timeline once and then takes itself off the screen.
class QtEffect : public engine::Layer {
 public:
  // False when there is no such layout.
  bool init(std::string_view layout, engine::Vec2 position, const engine::Bindings& bindings = {});

 protected:
  // The same in the middle of the screen.
  bool initCentered(std::string_view layout, const engine::Bindings& bindings = {});
  // Of the layout; what is added to it shows over the layout's own nodes.
  engine::Node* root() const { return m_root; }
  // It has played.
  virtual void onCompleted();

 private:
  engine::Weak<engine::Node> m_root;
};
