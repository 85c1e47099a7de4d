#pragma once

#include "character/guest/GuestInfo.h"

// The helper as she walks along the street. She always wears the same for a season.
class HelperFigure : public GuestInfo {
 public:
  explicit HelperFigure(Shop* firstFloor);

  void step();
  // Where she is now.
  void show(bool walks);
  using GuestInfo::hide;

  static constexpr int Z = Z_STREET + 100;  // in front of the others there

 private:
  std::string_view chooseAnimation() const override { return m_walks ? "move" : "stand"; }

  engine::Vec2 m_stride;  // none before her first step
  bool m_walks = false;
};
