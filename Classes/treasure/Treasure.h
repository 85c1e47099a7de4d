#pragma once

#include "engine/node/Scene.h"
#include "path/PathAlgorithm.h"

class Shop;

// Something lying on the floor that the player can pick up.
class Treasure : public engine::Layer {
 public:
  Treasure(Shop* shop, Tile tile);

  void process();
  void remove();
  Tile tile() const { return m_tile; }

 private:
  Tile m_tile;
  engine::Weak<engine::Node> m_picture;
};
