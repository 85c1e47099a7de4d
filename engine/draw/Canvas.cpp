/*
 * Turns pictures, polygons, lines and clips into strokes in canvas pixels and appends them to a
 * sketch; the pixels are only made when `pixels()` hands that sketch to the tiles. A shape passes
 * through `transform`, which leaves its corners in `m_points`, then gets a way of drawing and an
 * area, and `note` stores it with a fingerprint of what decides its look. `m_points` is shared
 * scratch that the next `transform` overwrites, so a shape has to be noted before another is
 * transformed. `m_clip` indexes the innermost open clip, or is -1, and limits the area of what is
 * noted meanwhile.
 */
#include "engine/draw/Canvas.h"

#include <array>
#include <cmath>

#include "engine/draw/Four.h"
#include "engine/draw/Tiles.h"

namespace engine {

namespace {

// What share of a pixel a whole shape may be off and still count as unscaled or upright.
constexpr float NOTHING = 1.0F / 256;

// In a texture y grows downward, so `top()` is the lower edge of its parts.
Rect cut(const Rect& rect, Size size) {
  const float x = std::max(rect.x, 0.0F);
  const float y = std::max(rect.y, 0.0F);
  // The far edge stays where it was when the near one moves to 0: x = -3 with width 10 gives x = 0
  // and width 7. A rectangle wholly outside comes out with a width or height of zero or less,
  // which `picture` checks for.
  return {x, y, std::min(rect.right(), size.width) - x, std::min(rect.top(), size.height) - y};
}

// Shrunken texels on the rim of the part may hold colours of its neighbours on the sheet; they are left out.
// `end` is given where the part reaches to the end of the texture.
Run texelsBetween(float low, float high, float factor, int end) {
  // At full size the run is rounded outward, so that partly used texels count; shrunken ones are
  // rounded inward. With factor 2, 1 to 7 becomes 0.5 to 3.5 and so the texels 1 and 2.
  if (factor == 1) return {static_cast<int>(low), static_cast<int>(std::ceil(high))};
  return {static_cast<int>(std::ceil(low / factor)), end > 0 ? end : static_cast<int>(high / factor)};
}

Texels choose(const Texture& texture, const Rect& part, const Affine& place, bool sharp) {
  // Down to half its size a picture loses nothing between the four texels that each pixel mixes. Two texels
  // are left each way.
  int halvings = 0;
  // The less shrunken of the two axes decides, so neither loses detail to the halving.
  float scale =
      std::sqrt(std::max(place.a * place.a + place.b * place.b, place.c * place.c + place.d * place.d));
  if (const Texture* sharper = texture.sharper(); sharp && sharper && scale > 1 + NOTHING) {
    // Twice the texels at half the step land on the same pixels. The scale halves with each call,
    // so this ends once it is down to about 1 or there is no sharper version.
    return choose(*sharper, {2 * part.x, 2 * part.y, 2 * part.width, 2 * part.height},
                  place * Affine{0.5F, 0, 0, 0.5F, 0, 0}, sharp);
  }
  float side = std::min(part.width, part.height);
  // A scale of 0.3 takes one halving and becomes 0.6. A side of 6 may still shrink to 3, which
  // holds two whole texels wherever it begins.
  for (; scale < 0.5F + NOTHING && side >= 6; scale *= 2, side /= 2) ++halvings;

  const auto factor = static_cast<float>(1 << halvings);
  const Size whole = texture.size();
  const auto end = [factor](float reach, float last) {
    // Rounded up, since the last shrunken texel may be half covered: 5 texels at factor 2 end at
    // 3.
    return reach < last ? 0 : static_cast<int>(std::ceil(last / factor));
  };
  return {&texture, halvings, texelsBetween(part.x, part.right(), factor, end(part.right(), whole.width)),
          texelsBetween(part.y, part.top(), factor, end(part.top(), whole.height)),
          place * Affine{factor, 0, 0, factor, 0, 0}};
}

// Measures how far the slant drifts by the farthest texel rather than the slant itself, so a large
// picture has to be straighter than a small one.
bool isUpright(const Texels& texels) {
  return std::abs(texels.place.b) * static_cast<float>(texels.columns.right) < NOTHING &&
         std::abs(texels.place.c) * static_cast<float>(texels.rows.right) < NOTHING;
}

bool isUnscaled(const Texels& texels) {
  return std::abs(std::abs(texels.place.a) - 1) * static_cast<float>(texels.columns.right) < NOTHING &&
         std::abs(std::abs(texels.place.d) - 1) * static_cast<float>(texels.rows.right) < NOTHING;
}

// As it is: neither mirrored nor missing texels at the rim.
bool hasEachPixelOf(const Area& area, const Texels& texels) {
  const auto& [texture, halvings, columns, rows, place] = texels;
  const int x = static_cast<int>(place.tx);
  const int y = static_cast<int>(place.ty);
  // Relies on `place.tx` and `place.ty` being whole numbers already; `picture` rounds them before
  // it asks.
  return place.a > 0 && place.d > 0 && area.columns.left - x >= columns.left &&
         area.columns.right - x <= columns.right && area.rows.left - y >= rows.left &&
         area.rows.right - y <= rows.right;
}

// Without the picture's empty rim. Texels are mixed, so a colour reaches a little beyond its own.
Area filledArea(const Texels& texels) {
  const auto& [columns, rows] = texels.texture->filled(texels.halvings).box;
  if (columns.isEmpty()) return {};
  const auto corner = [&](int x, int y) {
    return texels.place.apply({static_cast<float>(x), static_cast<float>(y)});
  };
  return boundsOf(
      std::array{corner(columns.left - 1, rows.left - 1), corner(columns.right + 1, rows.left - 1),
                 corner(columns.right + 1, rows.right + 1), corner(columns.left - 1, rows.right + 1)});
}

bool isUprightBox(const std::vector<Vec2>& points) {
  if (points.size() != 4) return false;
  const auto isSame = [](float a, float b) { return std::abs(a - b) < NOTHING; };
  const auto& [a, b, c, d] = std::array{points[0], points[1], points[2], points[3]};
  // The corners may run either way round, so the first side may be level or vertical.
  return (isSame(a.y, b.y) && isSame(b.x, c.x) && isSame(c.y, d.y) && isSame(d.x, a.x)) ||
         (isSame(a.x, b.x) && isSame(b.y, c.y) && isSame(c.x, d.x) && isSame(d.y, a.y));
}

// Each pixel that a smooth polygon touches.
Area reachOf(std::span<const Vec2> points, const Area& limits) {
  const auto reach = [](float low, float high, Run limit) {
    const auto inside = [&](float edge) {
      // Clamped before the cast, because a float beyond the range of int has no defined
      // conversion.
      return static_cast<int>(
          std::clamp(edge, static_cast<float>(limit.left), static_cast<float>(limit.right)));
    };
    return Run{inside(std::floor(low)), inside(std::ceil(high))};
  };
  const auto [left, right] = std::ranges::minmax(points, {}, &Vec2::x);
  const auto [top, bottom] = std::ranges::minmax(points, {}, &Vec2::y);
  return {reach(left.x, right.x, limits.columns), reach(top.y, bottom.y, limits.rows)};
}

}  // namespace

Canvas::Canvas(int width, int height, Workers* workers)
    : m_whole{{0, std::max(width, 0)}, {0, std::max(height, 0)}},
      m_tiles(std::make_unique<Tiles>(m_whole.columns.right, m_whole.rows.right, workers)) {}

// Stands here because `Tiles` is only declared in the header, and deleting it needs the full type.
Canvas::~Canvas() = default;

void Canvas::clear(ColorAlpha color) {
  m_clip = -1;
  m_sketch.background = premultiplied(color);
  m_sketch.strokes.clear();
  m_sketch.looks.clear();
  m_sketch.points.clear();
  m_sketch.clips.clear();
  m_tiles->expectChange();
}

const Pixels& Canvas::pixels() const {
  return m_tiles->show(m_sketch);
}

std::span<const Area> Canvas::changes() const {
  return m_tiles->changes();
}

void Canvas::picture(const Texture& texture, const Rect& source, Size size, const Affine& toPixels,
                     ColorAlpha tint) {
  const Rect part = cut(source, texture.size());
  // Written as a negated comparison so that a size that is no number is turned away too.
  if (tint.alpha == 0 || !(part.width > 0 && part.height > 0)) return;

  const float across = size.width / source.width;
  const float down = size.height / source.height;
  // Flips the picture: with source y 10, height 20 and a size 40 high, `down` is 2, so texel row
  // 10 lands at 40 and row 30 at 0.
  Affine place = toPixels * Affine{across, 0, 0, -down, -source.x * across, size.height + source.y * down};
  Area area = visiblePart(part, place);
  if (area.isEmpty()) return;

  Texels texels = choose(texture, part, place, m_sharp);
  Stroke::Way way = isUpright(texels) ? Stroke::Way::Stretch : Stroke::Way::Turn;
  if (way == Stroke::Way::Stretch && isUnscaled(texels)) {
    texels.place.a = std::copysign(1.0F, texels.place.a);
    texels.place.d = std::copysign(1.0F, texels.place.d);
    // Both transforms can share the offset, since choosing another texture size scales about the
    // origin only. The area is then worked out anew, as the shift may move it by a pixel.
    texels.place.tx = place.tx = static_cast<float>(firstPixel(place.tx));
    texels.place.ty = place.ty = static_cast<float>(firstPixel(place.ty));
    area = visiblePart(part, place);
    if (area.isEmpty()) return;
    if (hasEachPixelOf(area, texels)) way = Stroke::Way::Copy;
  }
  if (texels.texture->isReady(texels.halvings)) area = common(area, filledArea(texels));
  // Only a turned picture needs its corners later; for the others `note` would store and
  // fingerprint them for nothing.
  if (way != Stroke::Way::Turn) m_points.clear();
  note({way, area, premultiplied(tint), texels});
}

// Leaves the corners in `m_points`.
Area Canvas::visiblePart(const Rect& part, const Affine& place) {
  const std::array<Vec2, 4> corners{
      {{part.x, part.y}, {part.right(), part.y}, {part.right(), part.top()}, {part.x, part.top()}}};
  return transform(corners, place) ? common(boundsOf(m_points), bounds()) : Area{};
}

void Canvas::polygon(std::span<const Vec2> points, const Affine& toPixels, ColorAlpha fill) {
  if (fill.alpha == 0 || !transform(points, toPixels)) return;
  if (isUprightBox(m_points)) {
    const Area box = common(boundsOf(m_points), bounds());
    m_points.clear();
    note({Stroke::Way::Box, box, premultiplied(fill)});
  } else {
    note({Stroke::Way::Polygon, reachOf(m_points, bounds()), premultiplied(fill)});
  }
}

void Canvas::line(Vec2 from, Vec2 to, float width, const Affine& toPixels, ColorAlpha color) {
  const Vec2 way = to - from;
  const float length = way.length();
  const float scale = std::sqrt(std::abs(toPixels.determinant()));
  if (!(length > 0 && scale > 0)) return;
  // At right angles to the line and half its width long. From (0, 0) to (10, 0) with width 2 at
  // scale 1 it is (0, 1). At scale 0.5 a width of 1 is raised to 2, which is one pixel.
  const Vec2 side = Vec2{-way.y, way.x} * (std::max(width, 1 / scale) / 2 / length);
  polygon(std::array{from + side, to + side, to - side, from - side}, toPixels, color);
}

// The shape's corners are in `m_points`.
void Canvas::note(Stroke stroke) {
  if (stroke.area.isEmpty()) return;
  // Taken before the corners are appended, so it is the index of the first of them.
  stroke.points = m_sketch.points.size();
  stroke.corners = m_points.size();
  stroke.clip = m_clip;
  m_sketch.points.insert(m_sketch.points.end(), m_points.begin(), m_points.end());

  Fingerprint look = m_clip < 0 ? Fingerprint() : m_sketch.clips[m_clip].look;
  const auto pair = [](int high, int low) {
    // Goes through unsigned, or a negative `low` would fill the upper half with ones.
    return std::uint64_t{static_cast<std::uint32_t>(high)} << 32 | static_cast<std::uint32_t>(low);
  };
  look.add(pair(static_cast<int>(stroke.way) | stroke.texels.halvings << 8, static_cast<int>(stroke.color)));
  look.add(pair(stroke.area.columns.left, stroke.area.columns.right));
  look.add(pair(stroke.area.rows.left, stroke.area.rows.right));
  for (const Vec2 point : m_points) look.add(point);
  if (const auto& [texture, halvings, columns, rows, place] = stroke.texels; texture) {
    look.add(texture->id());
    look.add(pair(columns.left, columns.right));
    look.add(pair(rows.left, rows.right));
    look.add(Vec2{place.a, place.b});
    look.add(Vec2{place.c, place.d});
    look.add(Vec2{place.tx, place.ty});
  }
  // Looks and strokes are pushed together, so the same index belongs to both.
  m_sketch.looks.push_back(look);
  m_sketch.strokes.push_back(stroke);
  m_tiles->expectChange();
}

void Canvas::beginClip(std::span<const Vec2> convex, const Affine& toPixels, Keep keep) {
  Clip clip{keep == Keep::Inside, m_clip, bounds()};
  const Area seen = transform(convex, toPixels) ? common(boundsOf(m_points), clip.bounds) : Area{};
  // Starts from the look of the clip around it, so a change in an outer clip also changes the look
  // of strokes in the inner ones.
  if (m_clip >= 0) clip.look = m_sketch.clips[m_clip].look;
  clip.look.add(std::uint64_t{clip.inside});
  if (!seen.isEmpty()) {
    clip.top = seen.rows.left;
    for (int y = seen.rows.left; y < seen.rows.right; ++y)
      clip.runs.push_back(common(runOf(m_points, y), seen.columns));
    for (const Vec2 point : m_points) clip.look.add(point);
  }
  // An outside clip keeps the bounds of the one around it, as it only cuts a hole. An inside clip
  // that sees nothing gets empty bounds, so shapes are dropped until it ends.
  if (clip.inside) clip.bounds = seen;
  m_clip = static_cast<int>(m_sketch.clips.size());
  m_sketch.clips.push_back(std::move(clip));
}

void Canvas::endClip() {
  // The clip stays in the sketch, because strokes refer to it by index. Without an open clip
  // nothing happens.
  if (m_clip >= 0) m_clip = m_sketch.clips[m_clip].around;
}

// Sets `m_points`. False for what can't be drawn: no area, or numbers that are none.
bool Canvas::transform(std::span<const Vec2> points, const Affine& toPixels) {
  m_points.clear();
  for (const Vec2 point : points) {
    const Vec2 pixel = toPixels.apply(point);
    if (!std::isfinite(pixel.x) || !std::isfinite(pixel.y)) return false;
    m_points.push_back(pixel);
  }
  // After a false result `m_points` may hold only some of the corners and must not be used.
  return m_points.size() >= 3;
}

}  // namespace engine
