/*
 * Tells whether a screen point lies clear of the bars, and shifts the map by the distance from
 * that point to where it should be.
 */
#include "shop/MapView.h"

#include <algorithm>

#include "engine/Host.h"
#include "engine/node/Node.h"

namespace {

constexpr engine::Size BARS{150, 140};

}  // namespace

bool isInFreeView(engine::Vec2 screen) {
  const engine::Size whole = engine::host().visibleSize();
  return screen.x > BARS.width && screen.x < whole.width - BARS.width && screen.y > BARS.height &&
         screen.y < whole.height - BARS.height;
}

void bringIntoFreeView(engine::Node& map, engine::Vec2 screen) {
  constexpr float inside = 10;
  const engine::Size whole = engine::host().visibleSize();
  // On a screen 1000 wide, x = 100 becomes 160 and the map moves by 60. The extra 10 is needed
  // because isInFreeView doesn't count the edge itself. The screen must be at least 320 by 300, or
  // the limits cross.
  const engine::Vec2 free{std::clamp(screen.x, BARS.width + inside, whole.width - BARS.width - inside),
                          std::clamp(screen.y, BARS.height + inside, whole.height - BARS.height - inside)};
  map.setPosition(map.position() + free - screen);
}

void bringToMiddle(engine::Node& map, engine::Vec2 screen) {
  const engine::Size whole = engine::host().visibleSize();
  map.setPosition(map.position() + engine::Vec2{whole.width / 2, whole.height / 2} - screen);
}
