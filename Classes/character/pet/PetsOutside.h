#pragma once

#include "engine/base/Listener.h"
#include "shop/MapThing.h"

class Shop;

// The pet houses along the front walls, and the pets that live there: a touch in the street is for the one in
// front.
class PetsOutside : public MapThing {
 public:
  explicit PetsOutside(Shop* world);

  bool shopTouchBegan(const engine::Touch& touch) override;
  bool shopTouchMoved(const engine::Touch& touch) override;
  bool shopTouchEnded(const engine::Touch& touch) override;

 private:
  engine::Weak<Shop> m_shop;
  engine::Listener<IMapTouch> m_touched;
};
