/*
 * Keeps a turned picture inside the plate's area by measuring how far its corners reach and
 * shifting its middle on each axis by itself.
 */
#include "fooddeco/PlateArea.h"

#include <algorithm>
#include <cmath>

#include "common/QtUtil.h"

namespace {

constexpr float LEFT = -325;
constexpr float RIGHT = 325;
constexpr float BOTTOM = -70;
constexpr float TOP = 530;

// Along one axis. `half` of the picture and, as far as it reaches when it is turned, `reach`.
float keepBetween(float first, float last, float middle, float half, float reach) {
  // Both tests use the place before any shift. From -325, with middle -300, half 50 and reach 70,
  // the middle goes to -275 and then to -255, so the edge ends at -325.
  const bool isBefore = middle - reach < first;
  const bool isBehind = middle + reach > last;
  if (isBefore) middle = first + half;
  if (isBehind) middle = last - half;
  if (isBefore) middle += reach - half;
  if (isBehind) middle -= reach - half;
  return middle;
}

}  // namespace

engine::Vec2 checkBoundary(engine::Vec2 middle, engine::Size picture, int rotation) {
  const engine::Vec2 half{std::trunc(picture.width / 2), std::trunc(picture.height / 2)};
  engine::Vec2 reach;
  // Two corners are enough, as the opposite ones have the same distances with the sign changed.
  for (const float side : {-half.x, half.x}) {
    const engine::Vec2 corner = QtUtil::getRotatedVertex(rotation, side, half.y, 0, 0);
    reach = {std::max(reach.x, std::abs(corner.x)), std::max(reach.y, std::abs(corner.y))};
  }
  return {keepBetween(LEFT, RIGHT, middle.x, half.x, reach.x),
          keepBetween(BOTTOM, TOP, middle.y, half.y, reach.y)};
}
