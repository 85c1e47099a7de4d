#pragma once

#include <bit>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/draw/Area.h"

namespace engine {

class Texture;

// Whatever is added changes the value, in this order only.
class Fingerprint {
 public:
  void add(std::uint64_t word) {
    m_value = (m_value ^ word) * 0x9e3779b97f4a7c15;
    m_value ^= m_value >> 32;
  }
  void add(Vec2 point) {
    add(std::uint64_t{std::bit_cast<std::uint32_t>(point.x)} << 32 | std::bit_cast<std::uint32_t>(point.y));
  }
  std::uint64_t value() const { return m_value; }
  friend bool operator==(Fingerprint a, Fingerprint b) = default;

 private:
  std::uint64_t m_value = 0;
};

// What a picture shows, in the terms of the pixels that it is drawn from: the texels that it may read, and
// the way from texture coordinates (in texels, downward) to the canvas.
struct Texels {
  const Texture* texture = nullptr;
  int halvings = 0;
  Run columns;
  Run rows;
  Affine place;
};

// One shape of a frame, ready to be drawn in as many parts as one likes.
struct Stroke {
  enum class Way {
    Copy,     // a picture as it is
    Stretch,  // one that is scaled or mirrored
    Turn,     // any other
    Box,      // an upright rectangle
    Polygon,  // with smooth edges
  };
  Way way;
  Area area;               // nothing is drawn outside
  std::uint32_t color;     // of the shape, or what a picture is multiplied by
  Texels texels{};         // of a picture
  std::size_t points = 0;  // its corners are so many of the sketch's, from this one on
  std::size_t corners = 0;
  int clip = -1;
};

// Keeps what is drawn inside or outside of a convex polygon.
struct Clip {
  bool inside;
  int around;               // the clip that this one stands in
  Area bounds;              // nothing is drawn outside, by this clip and those around it
  int top = 0;              // the row of the first run
  std::vector<Run> runs{};  // the polygon, row by row
  Fingerprint look{};

  Run at(int y) const {
    const int index = y - top;
    return index >= 0 && index < static_cast<int>(runs.size()) ? runs[index] : Run{};
  }
};

// All shapes of a frame, the lowest first. Points and areas are in pixels.
struct Sketch {
  std::uint32_t background = 0;
  std::vector<Stroke> strokes;
  std::vector<Fingerprint> looks;  // of each stroke: all that its pixels follow from
  std::vector<Vec2> points;
  std::vector<Clip> clips;

  std::span<const Vec2> pointsOf(const Stroke& stroke) const {
    return std::span(points).subspan(stroke.points, stroke.corners);
  }
};

// The first pixel whose centre lies behind the edge.
int firstPixel(float edge);
inline Run between(float low, float high) {
  return {firstPixel(low), firstPixel(high)};
}
Area boundsOf(std::span<const Vec2> points);
// What a row has of a polygon.
Run runOf(std::span<const Vec2> convex, int y);

}  // namespace engine
