#include "engine/draw/Canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Four.h"

namespace engine {

Canvas::Canvas(int width, int height) : m_pixels{std::max(width, 0), std::max(height, 0), {}} {
  m_pixels.data.resize(static_cast<std::size_t>(m_pixels.width) * m_pixels.height);
}

void Canvas::clear(ColorAlpha color) {
  m_clips.clear();
  std::ranges::fill(m_pixels.data, premultiplied(color));
}

void Canvas::beginClip(std::span<const Vec2> convex, const Affine& toPixels, Keep keep) {
  Clip clip{keep, bounds(), 0, {}};
  const Area polygon = transform(convex, toPixels) ? boundsOf(m_points) : Area{};
  const Area seen{common(polygon.columns, clip.bounds.columns), common(polygon.rows, clip.bounds.rows)};
  if (!seen.isEmpty()) {
    clip.top = seen.rows.left;
    for (int y = seen.rows.left; y < seen.rows.right; ++y)
      clip.runs.push_back(common(runOf(m_points, y), seen.columns));
  }
  if (keep == Keep::Inside) clip.bounds = seen;
  m_clips.push_back(std::move(clip));
}

void Canvas::endClip() {
  if (!m_clips.empty()) m_clips.pop_back();
}

Canvas::Run Canvas::Clip::at(int y) const {
  const int index = y - top;
  return index >= 0 && index < static_cast<int>(runs.size()) ? runs[index] : Run{};
}

// The first pixel whose centre lies behind the edge. Edges on half pixels are common, so the point that
// decides is a little off the centre: otherwise rounding errors would set neighbours a pixel apart.
int Canvas::firstPixel(float edge) {
  constexpr float centre = 0.5F + 1.0F / 256;
  constexpr float farAway = 1e6F;
  return static_cast<int>(std::ceil(std::clamp(edge, -farAway, farAway) - centre));
}

Canvas::Run Canvas::common(Run a, Run b) {
  return {std::max(a.left, b.left), std::min(a.right, b.right)};
}

Canvas::Area Canvas::bounds() const {
  return m_clips.empty() ? Area{{0, m_pixels.width}, {0, m_pixels.height}} : m_clips.back().bounds;
}

Canvas::Area Canvas::boundsOf(std::span<const Vec2> points) {
  const auto [left, right] = std::ranges::minmax(points, {}, &Vec2::x);
  const auto [top, bottom] = std::ranges::minmax(points, {}, &Vec2::y);
  return {between(left.x, right.x), between(top.y, bottom.y)};
}

Canvas::Run Canvas::runOf(std::span<const Vec2> convex, int y) {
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

// Sets `m_points`. False for what can't be drawn: no area, or numbers that are none.
bool Canvas::transform(std::span<const Vec2> points, const Affine& toPixels) {
  m_points.clear();
  for (const Vec2 point : points) {
    const Vec2 pixel = toPixels.apply(point);
    if (!std::isfinite(pixel.x) || !std::isfinite(pixel.y)) return false;
    m_points.push_back(pixel);
  }
  return m_points.size() >= 3;
}

void Canvas::blend(int y, Run run, const std::uint32_t* colors, const Tint& tint, std::size_t clips) {
  for (; clips > 0 && !run.isEmpty(); --clips) {
    const Clip& clip = m_clips[clips - 1];
    const Run polygon = clip.at(y);
    const int from = run.left;
    if (clip.keep == Keep::Inside) {
      run = common(run, polygon);
    } else if (!common(run, polygon).isEmpty()) {
      blend(y, {run.left, polygon.left}, colors, tint, clips - 1);
      run.left = polygon.right;
    }
    colors += run.left - from;
  }
  if (!run.isEmpty()) blendRow(m_pixels.row(y) + run.left, colors, run.right - run.left, tint);
}

}  // namespace engine
