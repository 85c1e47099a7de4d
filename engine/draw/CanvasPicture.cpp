#include <algorithm>
#include <array>
#include <cmath>

#include "engine/draw/Canvas.h"
#include "engine/draw/Four.h"

namespace engine {

// The texels that a picture may read, and the way from texture coordinates (in texels, downward) to the
// canvas.
struct Canvas::Source {
  const Pixels& pixels;
  Run columns;
  Run rows;
  Affine place;

  static Source choose(const Texture& texture, const Rect& part, const Affine& place);
  static Run texels(float low, float high, int halvings, int available);
  bool isUpright() const;
  bool isUnscaled() const;
  bool hasEachPixelOf(const Area& area) const;
};

namespace {

using Floats = float __attribute__((vector_size(16)));
using Ints = std::int32_t __attribute__((vector_size(16)));

// What share of a pixel a whole picture may be off and still count as unscaled or upright.
constexpr float NOTHING = 1.0F / 256;

Rect cut(const Rect& rect, Size size) {
  const float x = std::max(rect.x, 0.0F);
  const float y = std::max(rect.y, 0.0F);
  return {x, y, std::min(rect.right(), size.width) - x, std::min(rect.top(), size.height) - y};
}

// Between which two texels four positions lie, and how near to the second.
struct Spots {
  Ints first;
  Ints second;
  Four weight;

  // Positions outside (and those that are no number) take the nearest texel, so nothing else is ever read.
  Spots(Floats position, int begin, int end) {
    const Floats low = Floats{} + static_cast<float>(begin);
    const Floats high = Floats{} + static_cast<float>(end - 1);
    Floats inside = position - 0.5F;
    inside = inside > low ? inside : low;
    inside = inside < high ? inside : high;
    const Ints fixed = __builtin_convertvector(inside * 256 + 0.5F, Ints);
    first = fixed >> 8;
    const Ints next = first + 1;
    second = next < end ? next : first;
    weight = std::bit_cast<Four>(fixed & 255) * 0x10001;
  }
};

constexpr Floats FOUR_CENTRES{0.5F, 1.5F, 2.5F, 3.5F};

Four gather(const std::uint32_t* row, Ints columns) {
  return Four{row[columns[0]], row[columns[1]], row[columns[2]], row[columns[3]]};
}

Four gather(const Pixels& pixels, Ints columns, Ints rows) {
  return Four{pixels.row(rows[0])[columns[0]], pixels.row(rows[1])[columns[1]],
              pixels.row(rows[2])[columns[2]], pixels.row(rows[3])[columns[3]]};
}

void mixRows(std::uint32_t* to, const std::uint32_t* a, const std::uint32_t* b, std::uint32_t weight,
             int count) {
  const Four weights = Four{} + weight;
  for (; count >= 4; count -= 4, to += 4, a += 4, b += 4) store(to, mix(load(a), load(b), weights));
  for (; count > 0; --count) *to++ = mix(Four{} + *a++, Four{} + *b++, weights)[0];
}

}  // namespace

Canvas::Source Canvas::Source::choose(const Texture& texture, const Rect& part, const Affine& place) {
  // Down to half its size a picture loses nothing between the four texels that each pixel mixes.
  int halvings = 0;
  float scale =
      std::sqrt(std::max(place.a * place.a + place.b * place.b, place.c * place.c + place.d * place.d));
  for (; scale < 0.5F + NOTHING && halvings < 8; scale *= 2) ++halvings;

  const Pixels& pixels = texture.shrunk(halvings);
  const auto factor = static_cast<float>(1 << halvings);
  return {pixels, texels(part.x, part.right(), halvings, pixels.width),
          texels(part.y, part.top(), halvings, pixels.height), place * Affine{factor, 0, 0, factor, 0, 0}};
}

// Shrunken texels on the rim of the part may hold colours of its neighbours on the sheet; they are left out.
Canvas::Run Canvas::Source::texels(float low, float high, int halvings, int available) {
  const auto size = static_cast<float>(1 << halvings);
  if (halvings == 0) return {static_cast<int>(low), static_cast<int>(std::ceil(high))};
  const int begin = std::min(static_cast<int>(std::ceil(low / size)), available - 1);
  const int end = static_cast<int>(high / size);
  return {begin, std::max(begin + 1, end == available - 1 ? available : end)};
}

bool Canvas::Source::isUpright() const {
  return std::abs(place.b) * static_cast<float>(columns.right) < NOTHING &&
         std::abs(place.c) * static_cast<float>(rows.right) < NOTHING;
}

// As it is: neither mirrored nor missing texels at the rim.
bool Canvas::Source::hasEachPixelOf(const Area& area) const {
  const int x = static_cast<int>(place.tx);
  const int y = static_cast<int>(place.ty);
  return place.a > 0 && place.d > 0 && area.columns.left - x >= columns.left &&
         area.columns.right - x <= columns.right && area.rows.left - y >= rows.left &&
         area.rows.right - y <= rows.right;
}

bool Canvas::Source::isUnscaled() const {
  return std::abs(std::abs(place.a) - 1) * static_cast<float>(columns.right) < NOTHING &&
         std::abs(std::abs(place.d) - 1) * static_cast<float>(rows.right) < NOTHING;
}

void Canvas::picture(const Texture& texture, const Rect& source, Size size, const Affine& toPixels,
                     ColorAlpha tint) {
  const Rect part = cut(source, texture.size());
  if (tint.alpha == 0 || !(part.width > 0 && part.height > 0)) return;

  const float across = size.width / source.width;
  const float down = size.height / source.height;
  Affine place = toPixels * Affine{across, 0, 0, -down, -source.x * across, size.height + source.y * down};
  Area area = visiblePart(part, place);
  if (area.isEmpty()) return;

  Source from = Source::choose(texture, part, place);
  if (!from.isUpright()) return turn(from, area, Tint(tint));
  if (from.isUnscaled()) {
    from.place.tx = place.tx = static_cast<float>(firstPixel(place.tx));
    from.place.ty = place.ty = static_cast<float>(firstPixel(place.ty));
    area = visiblePart(part, place);
    if (from.hasEachPixelOf(area)) return copy(from, area, Tint(tint));
  }
  stretch(from, area, Tint(tint));
}

// Leaves the corners in `m_points`.
Canvas::Area Canvas::visiblePart(const Rect& part, const Affine& place) {
  const std::array<Vec2, 4> corners{
      {{part.x, part.y}, {part.right(), part.y}, {part.right(), part.top()}, {part.x, part.top()}}};
  if (!transform(corners, place)) return {};
  const Area box = boundsOf(m_points);
  return {common(box.columns, bounds().columns), common(box.rows, bounds().rows)};
}

void Canvas::copy(const Source& source, const Area& area, const Tint& tint) {
  const int left = area.columns.left - static_cast<int>(source.place.tx);
  const int top = static_cast<int>(source.place.ty);
  for (int y = area.rows.left; y < area.rows.right; ++y) {
    blend(y, area.columns, source.pixels.row(y - top) + left, tint);
  }
}

// Each row is first mixed from the two rows of texels around it, then along itself.
void Canvas::stretch(const Source& source, const Area& area, const Tint& tint) {
  const auto& [pixels, columns, rows, place] = source;
  std::vector<Spots> spots;
  const int width = area.columns.right - area.columns.left;
  spots.reserve(width / 4 + 1);
  for (int x = area.columns.left; x < area.columns.right; x += 4) {
    spots.emplace_back((FOUR_CENTRES + (static_cast<float>(x) - place.tx)) / place.a, columns.left,
                       columns.right);
  }
  const int one = spots.front().first[0];
  const int other = spots.back().second[3];
  const int begin = std::min(one, other);
  const int end = std::min(std::max(one, other) + 2, columns.right);
  m_mixed.resize(std::max<std::size_t>(m_mixed.size(), end));
  m_row.resize(std::max<std::size_t>(m_row.size(), spots.size() * 4));

  for (int y = area.rows.left; y < area.rows.right; ++y) {
    const Spots between(Floats{} + (static_cast<float>(y) + 0.5F - place.ty) / place.d, rows.left,
                        rows.right);
    const std::uint32_t* row = pixels.row(between.first[0]);
    if (between.weight[0] != 0) {
      mixRows(m_mixed.data() + begin, row + begin, pixels.row(between.second[0]) + begin, between.weight[0],
              end - begin);
      row = m_mixed.data();
    }
    std::uint32_t* to = m_row.data();
    for (const Spots& four : spots) {
      store(to, mix(gather(row, four.first), gather(row, four.second), four.weight));
      to += 4;
    }
    blend(y, area.columns, m_row.data(), tint);
  }
}

void Canvas::turn(const Source& source, const Area& area, const Tint& tint) {
  const auto& [pixels, columns, rows, place] = source;
  const Affine back = place.inverse();
  m_row.resize(std::max<std::size_t>(m_row.size(), m_pixels.width + 4));
  for (int y = area.rows.left; y < area.rows.right; ++y) {
    const Run run = common(runOf(m_points, y), area.columns);
    const Vec2 start = back.apply({static_cast<float>(run.left), static_cast<float>(y) + 0.5F});
    for (int x = 0; x < run.right - run.left; x += 4) {
      const Floats along = FOUR_CENTRES + static_cast<float>(x);
      const Spots across(start.x + along * back.a, columns.left, columns.right);
      const Spots down(start.y + along * back.b, rows.left, rows.right);
      const Four upper = mix(gather(pixels, across.first, down.first),
                             gather(pixels, across.second, down.first), across.weight);
      const Four lower = mix(gather(pixels, across.first, down.second),
                             gather(pixels, across.second, down.second), across.weight);
      store(m_row.data() + x, mix(upper, lower, down.weight));
    }
    blend(y, run, m_row.data(), tint);
  }
}

}  // namespace engine
