#include "engine/draw/Sketch.h"

#include <cmath>

namespace engine {

// Edges on half pixels are common, so the point that decides is a little off the centre: otherwise rounding
// errors would set neighbours a pixel apart.
int firstPixel(float edge) {
  constexpr float centre = 0.5F + 1.0F / 256;
  constexpr float farAway = 1e6F;
  return static_cast<int>(std::ceil(std::clamp(edge, -farAway, farAway) - centre));
}

Area boundsOf(std::span<const Vec2> points) {
  const auto [left, right] = std::ranges::minmax(points, {}, &Vec2::x);
  const auto [top, bottom] = std::ranges::minmax(points, {}, &Vec2::y);
  return {between(left.x, right.x), between(top.y, bottom.y)};
}

Run runOf(std::span<const Vec2> convex, int y) {
  const float height = static_cast<float>(y) + 0.5F + 1.0F / 256;
  float left = 1e6F;
  float right = -1e6F;
  Vec2 from = convex.back();
  for (const Vec2 to : convex) {
    if ((from.y <= height) != (to.y <= height)) {
      // Always from the upper end, so that two polygons with this edge get the same crossing.
      const auto [upper, lower] = from.y < to.y ? std::pair(from, to) : std::pair(to, from);
      const float x = upper.x + (height - upper.y) * ((lower.x - upper.x) / (lower.y - upper.y));
      left = std::min(left, x);
      right = std::max(right, x);
    }
    from = to;
  }
  return between(left, right);
}

}  // namespace engine
