#include "shop/MapView.h"

#include "engine/Host.h"
#include "engine/node/Node.h"

bool isInFreeView(engine::Vec2 screen) {
  constexpr engine::Size bars{150, 140};
  const engine::Size whole = engine::host().visibleSize();
  return screen.x > bars.width && screen.x < whole.width - bars.width && screen.y > bars.height &&
         screen.y < whole.height - bars.height;
}

void bringToMiddle(engine::Node& map, engine::Vec2 screen) {
  const engine::Size whole = engine::host().visibleSize();
  map.setPosition(map.position() + engine::Vec2{whole.width / 2, whole.height / 2} - screen);
}
