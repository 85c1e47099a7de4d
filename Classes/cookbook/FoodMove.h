#pragma once

#include <array>

#include "deco/FoodPlacing.h"

class OvenDeco;

// The first dish of an oven is carried away, all of it: the player taps a place for it, or drags it there.
class FoodMove : public FoodPlacing {
 public:
  // Not when there is no place for the dish, which the player is told.
  bool init(OvenDeco* oven, bool drag);
  bool handleTouchEvent(const engine::Touch& touch, Phase phase) override;
  // A dragged dish is let go of instead.
  void cancel() override {
    if (!m_drag) FoodPlacing::cancel();
  }
  void process() override;

 protected:
  void putOn(FoodTable* table) override;
  void putInto(FloorAcc* storage) override;

 private:
  void addArrows();
  void tellTable() const;
  // How far the finger is below the dish, on the map.
  static float belowPlace();
  void scroll(engine::Node& map);

  engine::Ref<OvenDeco> m_oven;
  bool m_drag = false;
  // While the dish is dragged: the finger, once it has moved, and an arrow for each side of the screen to
  // which the map can go on.
  bool m_moved = false;
  engine::Vec2 m_finger;
  std::array<engine::Weak<engine::Node>, 4> m_arrows;
};
