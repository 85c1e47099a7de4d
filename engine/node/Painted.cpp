/*
 * Draws the node into a small transparent canvas around the point and looks for a pixel that is
 * opaque enough.
 */
#include "engine/node/Painted.h"

#include <algorithm>

#include "engine/draw/Canvas.h"
#include "engine/node/Node.h"

namespace engine {

bool isPaintedAt(const Node& node, Vec2 screen, int near) {
  constexpr std::uint32_t faint = 16;  // what is fainter nobody sees
  const int side = 2 * near + 1;
  Canvas canvas(side, side);
  canvas.clear({BLACK, 0});
  const float middle = static_cast<float>(side) / 2;
  // Centres the point and turns y over: with near 6 the side is 13, and (100, 200) lands on (6.5,
  // 6.5).
  const Affine around{1, 0, 0, -1, middle - screen.x, middle + screen.y};
  const_cast<Node&>(node).visit(&canvas, node.parent() ? around * node.parent()->toScreen() : around);
  return std::ranges::any_of(canvas.pixels().data, [](std::uint32_t pixel) { return pixel >> 24 >= faint; });
}

}  // namespace engine
