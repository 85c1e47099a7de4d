#pragma once

#include "shop/ShopLayer.h"

// The map as a view of its own: it hears the touches without a scene that passes them on, and leaves them to
// others, too.
class ShopLayer2 : public ShopLayer {
 public:
  bool init();
  using Node::setScale;
  void setScale(float x, float y) override;  // within its limits

  void touchesBegan(std::span<const engine::Touch> touches) override { beginTouch(touches); }
  void touchesMoved(std::span<const engine::Touch> touches) override { moveTouch(touches); }
  void touchesEnded(std::span<const engine::Touch>) override { endTouch(); }
};
