#include <cmath>

#include "engine/draw/Brush.h"

namespace engine {

namespace {

// A pixel's full width or height. Shares are whole numbers, so that their sum doesn't depend on where it
// begins.
constexpr int WHOLE = 1 << 16;

// `share` is 0 to 256.
std::uint32_t faded(std::uint32_t color, std::uint32_t share) {
  constexpr std::uint32_t everySecond = 0x00ff00ff;
  return ((color & everySecond) * share >> 8 & everySecond) |
         ((color >> 8 & everySecond) * share & ~everySecond);
}

// How much of a pixel's width lies right of an edge, summed over all edges from far left up to `offset`.
double sumOfCover(double offset) {
  if (offset <= 0) return 0;
  return offset < 1 ? offset * offset / 2 : offset - 0.5;
}

}  // namespace

void Brush::fillBox(std::uint32_t color, const Area& area) {
  std::uint32_t* colors = row(area.columns.length());
  std::fill_n(colors, area.columns.length(), color);
  for (int y = area.rows.left; y < area.rows.right; ++y) blend(y, area.columns, colors);
}

// Sums up, row by row, which share of each pixel the polygon covers.
void Brush::fillPolygon(const Stroke& stroke, const Area& area) {
  const std::span<const Vec2> points = m_sketch.pointsOf(stroke);
  const int width = area.columns.length();
  std::uint32_t* colors = row(width);
  for (int y = area.rows.left; y < area.rows.right; ++y) {
    m_cover.assign(width, 0);
    for (std::size_t i = 0; i < points.size(); ++i)
      cover(points[i], points[(i + 1) % points.size()], y, area.columns);
    int covered = 0;
    std::uint32_t shade = 0;
    for (int x = 0; x < width; ++x) {
      if (m_cover[x] != 0) {
        covered += m_cover[x];
        shade =
            faded(stroke.color, static_cast<std::uint32_t>(std::min(std::abs(covered), WHOLE) + 128) >> 8);
      }
      colors[x] = shade;
    }
    blend(y, area.columns, colors);
  }
}

// Adds to `m_cover` what the area right of this edge changes from each pixel to the next.
void Brush::cover(Vec2 from, Vec2 to, int y, Run columns) {
  const double top = std::clamp<double>(from.y, y, y + 1);
  const double bottom = std::clamp<double>(to.y, y, y + 1);
  if (top == bottom) return;
  const double slope = (static_cast<double>(to.x) - from.x) / (static_cast<double>(to.y) - from.y);
  const auto [left, right] =
      std::minmax({from.x + (top - from.y) * slope, from.x + (bottom - from.y) * slope});

  const double height = (bottom - top) * WHOLE;
  int before = 0;
  const int first = static_cast<int>(std::clamp<double>(left, columns.left, columns.right));
  for (int x = first; x < columns.right; ++x) {
    const double span = right - left;
    const double share = span > 1e-6 ? (sumOfCover(x + 1 - left) - sumOfCover(x + 1 - right)) / span
                                     : std::clamp(x + 1 - left, 0.0, 1.0);
    const int covered = static_cast<int>(std::lround(height * share));
    m_cover[x - columns.left] += covered - before;
    before = covered;
    if (x >= right) break;
  }
}

}  // namespace engine
