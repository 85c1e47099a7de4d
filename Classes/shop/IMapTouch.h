#pragma once

#include "engine/input/Touch.h"

// What stands, hangs or walks on the map and takes touches. Who takes a press hears how it goes on, until an
// answer is false: the finger then moves the map.
class IMapTouch {
 public:
  virtual ~IMapTouch() = default;
  virtual bool shopTouchBegan(const engine::Touch& touch) = 0;
  virtual bool shopTouchMoved(const engine::Touch& touch) = 0;
  virtual bool shopTouchEnded(const engine::Touch& touch) = 0;
};
