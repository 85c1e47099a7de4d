#pragma once

#include <cmath>

#include "engine/base/Geometry.h"

// A finger on something that stands on the map. It is a tap until it has moved 10 units to a side; what it
// pans or drags then is not for the thing below it.
class Press {
 public:
  void begin(engine::Vec2 finger) {
    m_down = true;
    m_start = finger;
  }
  // Whether it still is a tap.
  bool follow(engine::Vec2 finger) {
    const engine::Vec2 way = finger - m_start;
    m_down = m_down && std::abs(way.x) < TOO_FAR && std::abs(way.y) < TOO_FAR;
    return m_down;
  }
  void end() { m_down = false; }
  explicit operator bool() const { return m_down; }

 private:
  static constexpr float TOO_FAR = 10;

  bool m_down = false;
  engine::Vec2 m_start;
};
