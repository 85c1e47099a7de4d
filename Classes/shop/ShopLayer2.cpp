/*
 * Sets the map up to hear touches itself, and clamps each scale before ShopLayer applies its own
 * minimum.
 */
#include "shop/ShopLayer2.h"

#include <algorithm>

bool ShopLayer2::init() {
  constexpr float side = 3051.52F;
  ShopLayer::init();
  setSize({side, side});
  listen({.mode = engine::Touches::All});
  return true;
}

void ShopLayer2::setScale(float x, float y) {
  constexpr float least = 0.5F;
  constexpr float most = 1.5F;
  ShopLayer::setScale(std::clamp(x, least, most), std::clamp(y, least, most));
}
