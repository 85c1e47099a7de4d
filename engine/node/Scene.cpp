/*
 * Sets up the nodes that hold a screen: scenes and layers take the host's visible size in init,
 * and a color layer paints its box.
 */
#include "engine/node/Scene.h"

#include <array>

#include "engine/Host.h"
#include "engine/draw/Canvas.h"

namespace engine {

bool Scene::init() {
  host().fillFrame();
  setSize(host().visibleSize());
  return true;
}

bool Layer::init() {
  setSize(host().visibleSize());
  return true;
}

bool ColorLayer::init(ColorAlpha color, Size size) {
  setSize(size);
  setColor(color.color);
  setOpacity(color.alpha);
  return true;
}

void ColorLayer::draw(Canvas& canvas, const Affine& toPixels) {
  // Read at each draw, so a later change of size shows.
  const Size box = size();
  const std::array<Vec2, 4> corners{{{0, 0}, {box.width, 0}, {box.width, box.height}, {0, box.height}}};
  canvas.polygon(corners, toPixels, {color(), opacity()});
}

}  // namespace engine
