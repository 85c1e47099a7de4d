/*
 * Fills polygons and draws lines, one row of pixels at a time. A line becomes a polygon with four
 * corners, and `polygon` has the points brought into pixels in `m_points`, which both ways of
 * filling read. A box with upright sides needs one row of plain colour, blended again for each y.
 * Other shapes get smooth edges: `cover` notes where coverage changes along a row, and
 * `fillSmooth` adds these changes up from left to right.
 */
#include <algorithm>
#include <array>
#include <cmath>

#include "engine/draw/Canvas.h"
#include "engine/draw/Four.h"

namespace engine {

namespace {

// In pixels; edges that lean less are upright.
constexpr float NOTHING = 1.0F / 256;

// The corners must come in order around the box. Its first side may run across or down, hence two
// cases.
bool isUprightBox(const std::vector<Vec2>& points) {
  if (points.size() != 4) return false;
  const auto isSame = [](float a, float b) { return std::abs(a - b) < NOTHING; };
  const auto& [a, b, c, d] = std::array{points[0], points[1], points[2], points[3]};
  return (isSame(a.y, b.y) && isSame(b.x, c.x) && isSame(c.y, d.y) && isSame(d.x, a.x)) ||
         (isSame(a.x, b.x) && isSame(b.y, c.y) && isSame(c.x, d.x) && isSame(d.y, a.y));
}

// `share` is 0 to 256.
std::uint32_t faded(std::uint32_t color, std::uint32_t share) {
  constexpr std::uint32_t everySecond = 0x00ff00ff;
  // Two channels share one multiplication, 16 bits apart. At most 255 * 256 = 65280 comes out, so
  // nothing spills into the neighbour, and a share of 256 gives the colour back unchanged.
  return ((color & everySecond) * share >> 8 & everySecond) |
         ((color >> 8 & everySecond) * share & ~everySecond);
}

// How much of a pixel's width lies right of an edge, summed over all edges from far left up to `offset`.
double sumOfCover(double offset) {
  if (offset <= 0) return 0;
  return offset < 1 ? offset * offset / 2 : offset - 0.5;
}

}  // namespace

void Canvas::polygon(std::span<const Vec2> points, const Affine& toPixels, ColorAlpha fill) {
  if (fill.alpha == 0 || !transform(points, toPixels)) return;
  if (isUprightBox(m_points)) {
    fillUpright(premultiplied(fill));
  } else {
    fillSmooth(premultiplied(fill));
  }
}

void Canvas::line(Vec2 from, Vec2 to, float width, const Affine& toPixels, ColorAlpha color) {
  const Vec2 way = to - from;
  const float length = way.length();
  const float scale = std::sqrt(std::abs(toPixels.determinant()));
  // Both are divisors below. Put this way, the test also stops NaN.
  if (!(length > 0 && scale > 0)) return;
  // At least one pixel wide: at a scale of 0.5, a width of 1 becomes 1 / 0.5 = 2 units.
  const Vec2 side = Vec2{-way.y, way.x} * (std::max(width, 1 / scale) / 2 / length);
  polygon(std::array{from + side, to + side, to - side, from - side}, toPixels, color);
}

void Canvas::fillUpright(std::uint32_t color) {
  const Area box = boundsOf(m_points);
  const Run columns = common(box.columns, bounds().columns);
  const Run rows = common(box.rows, bounds().rows);
  if (columns.isEmpty() || rows.isEmpty()) return;
  const std::size_t width = columns.right - columns.left;
  m_row.resize(std::max(m_row.size(), width));
  std::fill_n(m_row.begin(), width, color);
  for (int y = rows.left; y < rows.right; ++y) blend(y, columns, m_row.data(), Tint());
}

// Sums up, row by row, which share of each pixel the polygon covers.
void Canvas::fillSmooth(std::uint32_t color) {
  const auto reach = [](float low, float high, Run limit) {
    const auto inside = [&](float edge) {
      // Clamped while still a float, because converting one beyond the range of int is undefined.
      return static_cast<int>(
          std::clamp(edge, static_cast<float>(limit.left), static_cast<float>(limit.right)));
    };
    return Run{inside(std::floor(low)), inside(std::ceil(high))};
  };
  const auto [left, right] = std::ranges::minmax(m_points, {}, &Vec2::x);
  const auto [top, bottom] = std::ranges::minmax(m_points, {}, &Vec2::y);
  const Run columns = reach(left.x, right.x, bounds().columns);
  const Run rows = reach(top.y, bottom.y, bounds().rows);
  if (columns.isEmpty() || rows.isEmpty()) return;

  const std::size_t width = columns.right - columns.left;
  m_row.resize(std::max(m_row.size(), width));
  for (int y = rows.left; y < rows.right; ++y) {
    m_cover.assign(width, 0);
    for (std::size_t i = 0; i < m_points.size(); ++i)
      cover(m_points[i], m_points[(i + 1) % m_points.size()], y, columns);
    float covered = 0;
    std::uint32_t shade = 0;
    for (std::size_t x = 0; x < width; ++x) {
      if (m_cover[x] != 0) {
        // The sum is negative if the points run the other way round, and beyond 1 where the shape
        // overlaps itself. So -0.5 gives a share of 128. Where nothing changes, the last shade
        // goes on.
        covered += m_cover[x];
        shade = faded(color, static_cast<std::uint32_t>(std::min(std::abs(covered), 1.0F) * 256 + 0.5F));
      }
      m_row[x] = shade;
    }
    blend(y, columns, m_row.data(), Tint());
  }
}

// Adds to `m_cover` what the area right of this edge changes from each pixel to the next.
void Canvas::cover(Vec2 from, Vec2 to, int y, Run columns) {
  const double top = std::clamp<double>(from.y, y, y + 1);
  const double bottom = std::clamp<double>(to.y, y, y + 1);
  // Level edges and those outside this row end here, before the slope would divide by zero.
  if (top == bottom) return;
  const double slope = (static_cast<double>(to.x) - from.x) / (static_cast<double>(to.y) - from.y);
  const auto [left, right] =
      std::minmax({from.x + (top - from.y) * slope, from.x + (bottom - from.y) * slope});

  const double height = bottom - top;
  double before = 0;
  const int first = static_cast<int>(std::clamp<double>(left, columns.left, columns.right));
  for (int x = first; x < columns.right; ++x) {
    const double span = right - left;
    // The mean cover over the edge's way through the row. From x = 0 to 2 the shares are 0.25,
    // 0.75 and 1, so 0.25, 0.5 and 0.25 are added, times the height.
    const double share = span > 1e-6 ? (sumOfCover(x + 1 - left) - sumOfCover(x + 1 - right)) / span
                                     : std::clamp(x + 1 - left, 0.0, 1.0);
    m_cover[x - columns.left] += static_cast<float>(height * share - before);
    before = height * share;
    // From here on the share stays 1, so there are no more changes to note.
    if (x >= right) break;
  }
}

}  // namespace engine
