#pragma once

#include "engine/node/Scene.h"

// What something on the map has to say. It doesn't show while the restaurant is busy with other things, or
// while the player has hidden all balloons.
class Balloon : public engine::Layer {
 public:
  bool init();
  // With a layout's nodes in it; false without any.
  bool init(engine::Node* looks);

 protected:
  void drawStep() override;
};
