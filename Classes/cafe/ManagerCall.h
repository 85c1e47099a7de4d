#pragma once

#include <optional>

#include "engine/node/Node.h"
#include "shop/MapThing.h"
#include "shop/Shop.h"

// A tap on a free tile of the second floor calls the manager there. The tile, or what lies on it, grows
// darker and lighter until they have come.
class ManagerCall : public MapThing {
 public:
  explicit ManagerCall(Shop* cafe) : MapThing(FrameOrder::HELPER, TouchOrder::GROUND), m_cafe(cafe) {}

  void process() override;
  bool shopTouchBegan(const engine::Touch& touch) override;

 private:
  void tapped() override;
  Tile underFinger() const;
  // White again where it doesn't blink.
  void setBlinking(Tile tile, bool on) const;

  engine::Weak<Shop> m_cafe;
  Tile m_pressed;
  std::optional<Tile> m_blinking;
  int m_frame = 0;  // since then
};
