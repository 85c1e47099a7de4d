#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "deco/ItemInfo.h"

namespace {

constexpr engine::Size ROOM{210, 190};

// The corner of a layout, seen from the middle: things stand in it at 100,35 on the floor and hang at 100,165
// on a wall.
constexpr engine::Vec2 ON_FLOOR{-100, -90};
constexpr engine::Vec2 ON_WALL{-100, -165};

// A corner of a fence: both edges and the post between them.
constexpr struct {
  const char* ending;
  engine::Vec2 place;
} FENCE_PIECES[] = {{"_a.png", {-40, 5}}, {"_c.png", {40, 5}}, {"_b.png", {0, -15}}};

}  // namespace

void ItemInfo::drawPortrait(engine::Vec2 middle, engine::Node* layer, float scale) const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const auto at = [&](engine::Vec2 place) {
    return engine::Vec2{middle.x + place.x * scale, middle.y + place.y * scale};
  };
  if (kind == FENCE) {
    for (const auto& [ending, place] : FENCE_PIECES)
      graphics.drawImage(values.res + ending, at(place).x, at(place).y, layer, scale, scale);
  } else if (!values.res.empty()) {
    engine::Sprite* picture = graphics.drawImage(values.res, middle.x, middle.y, layer);
    if (!picture) return;
    const engine::Size size = picture->size();
    picture->setScale(scale * std::min({1.0F, ROOM.width / size.width, ROOM.height / size.height}));
  } else if (!values.ccbi.empty()) {
    const engine::Vec2 corner = at(kind == WALL_ACC || kind == OUTER_WALL_ACC ? ON_WALL : ON_FLOOR);
    graphics.drawCcbi(values.ccbi, corner.x, corner.y, layer, scale, scale);
  }
}
