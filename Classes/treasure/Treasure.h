#pragma once

#include <string>

#include "common/Press.h"
#include "engine/node/Scene.h"
#include "path/PathAlgorithm.h"
#include "shop/IMapTouch.h"

class Shop;

// A pile of garbage on a free tile. Whoever clears it finds something.
class Treasure : public engine::Layer, public IMapTouch {
 public:
  Treasure(Shop* shop, Tile tile);

  void process();
  // Its signal begins anew: the player sees it again.
  void setSchedule() { m_signalCounter = 0; }
  void remove();
  Tile tile() const { return m_tile; }
  // Its picture is, and not only the ground around it, which leads to it as well.
  bool isUnderFinger() const;

  bool shopTouchBegan(const engine::Touch& touch) override;
  bool shopTouchMoved(const engine::Touch& touch) override;
  bool shopTouchEnded(const engine::Touch& touch) override;

  std::string picture() const;

 private:
  void setSignal();

  engine::Weak<Shop> m_shop;
  Tile m_tile;
  int m_look = 1;           // which of three pictures
  engine::Vec2 m_position;  // on the map
  engine::Weak<engine::Node> m_picture;
  engine::Weak<engine::Node> m_signal;
  int m_signalCounter = 0;  // frames since it was given
  Press m_press;
};
