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
  static Run texels(float low, float high, float factor, int end);
  bool isUpright() const;
  bool isUnscaled() const;
  bool hasEachPixelOf(const Area& area) const;
};

namespace {

using Floats = float __attribute__((vector_size(16)));
using Ints = std::int32_t __attribute__((vector_size(16)));

// What share of a pixel a whole picture may be off and still count as unscaled or upright.
constexpr float NOTHING = 1.0F / 256;

// In a texture y grows downward, so `top()` is the lower edge of its parts.
Rect cut(const Rect& rect, Size size) {
  const float x = std::max(rect.x, 0.0F);
  const float y = std::max(rect.y, 0.0F);
  return {x, y, std::min(rect.right(), size.width) - x, std::min(rect.top(), size.height) - y};
}

// Four positions in a row or column of texels: each lies between the texel `first` and the next one.
struct Spots {
  Ints first;
  Four weight;  // of the next one, 0 to 256
};

// The texels from `begin` up to, but not with, `end`: two at least.
class Line {
 public:
  Line(int begin, int end)
      : m_low(Floats{} + static_cast<float>(begin)),
        m_high(Floats{} + static_cast<float>(end - 1)),
        m_last(Ints{} + (end - 2)) {}

  // Positions outside (and those that are no number) take the nearest texel, so nothing else is ever read.
  Spots at(Floats position) const {
    Floats inside = position - 0.5F;
    inside = inside > m_low ? inside : m_low;
    inside = inside < m_high ? inside : m_high;
    const Ints fixed = __builtin_convertvector(inside * 256 + 0.5F, Ints);
    Ints first = fixed >> 8;
    first = first < m_last ? first : m_last;
    return {first, std::bit_cast<Four>(fixed - (first << 8)) * 0x10001};
  }

 private:
  Floats m_low;
  Floats m_high;
  Ints m_last;
};

constexpr Floats FOUR_CENTRES{0.5F, 1.5F, 2.5F, 3.5F};

std::uint64_t pair(const std::uint32_t* texel) {
  std::uint64_t result;
  std::memcpy(&result, texel, sizeof(result));
  return result;
}

// Each of the four texels with the one to its right.
[[gnu::always_inline]] inline Four mixPairs(const std::uint32_t* a, const std::uint32_t* b,
                                            const std::uint32_t* c, const std::uint32_t* d, Four weight) {
  using Two = std::uint64_t __attribute__((vector_size(16)));
  const auto upper = std::bit_cast<Four>(Two{pair(a), pair(b)});
  const auto lower = std::bit_cast<Four>(Two{pair(c), pair(d)});
  return mix(__builtin_shufflevector(upper, lower, 0, 2, 4, 6),
             __builtin_shufflevector(upper, lower, 1, 3, 5, 7), weight);
}

// The texels of a part that is only one wide or high, with that one doubled.
Pixels doubled(const Pixels& from, const Rect& part) {
  const int x = static_cast<int>(part.x);
  const int y = static_cast<int>(part.y);
  const int width = static_cast<int>(std::ceil(part.right())) - x;
  const int height = static_cast<int>(std::ceil(part.top())) - y;
  Pixels result{std::max(width, 2), std::max(height, 2), {}};
  for (int row = 0; row < result.height; ++row) {
    const std::uint32_t* texels = from.row(y + std::min(row, height - 1)) + x;
    for (int column = 0; column < result.width; ++column)
      result.data.push_back(texels[std::min(column, width - 1)]);
  }
  return result;
}

bool isThin(const Rect& part) {
  return std::ceil(part.right()) - std::floor(part.x) < 2 || std::ceil(part.top()) - std::floor(part.y) < 2;
}

void mixRows(std::uint32_t* to, const std::uint32_t* a, const std::uint32_t* b, std::uint32_t weight,
             int count) {
  const Four weights = Four{} + weight;
  for (; count >= 4; count -= 4, to += 4, a += 4, b += 4) store(to, mix(load(a), load(b), weights));
  for (; count > 0; --count) *to++ = mix(Four{} + *a++, Four{} + *b++, weights)[0];
}

}  // namespace

Canvas::Source Canvas::Source::choose(const Texture& texture, const Rect& part, const Affine& place) {
  // Down to half its size a picture loses nothing between the four texels that each pixel mixes. Two texels
  // are left each way.
  int halvings = 0;
  float scale =
      std::sqrt(std::max(place.a * place.a + place.b * place.b, place.c * place.c + place.d * place.d));
  float side = std::min(part.width, part.height);
  for (; scale < 0.5F + NOTHING && side >= 6; scale *= 2, side /= 2) ++halvings;

  const Pixels& pixels = texture.shrunk(halvings);
  const auto factor = static_cast<float>(1 << halvings);
  const Size whole = texture.size();
  return {pixels, texels(part.x, part.right(), factor, part.right() < whole.width ? 0 : pixels.width),
          texels(part.y, part.top(), factor, part.top() < whole.height ? 0 : pixels.height),
          place * Affine{factor, 0, 0, factor, 0, 0}};
}

// Shrunken texels on the rim of the part may hold colours of its neighbours on the sheet; they are left out.
// `end` is given where the part reaches to the end of the texture.
Canvas::Run Canvas::Source::texels(float low, float high, float factor, int end) {
  if (factor == 1) return {static_cast<int>(low), static_cast<int>(std::ceil(high))};
  return {static_cast<int>(std::ceil(low / factor)), end > 0 ? end : static_cast<int>(high / factor)};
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
  if (isThin(part)) {
    const Texture wider(doubled(texture.pixels, part));
    const Affine corner{1, 0, 0, 1, (part.x - source.x) * across, (source.top() - part.top()) * down};
    return picture(wider, {0, 0, wider.size().width, wider.size().height},
                   {part.width * across, part.height * down}, toPixels * corner, tint);
  }
  Affine place = toPixels * Affine{across, 0, 0, -down, -source.x * across, size.height + source.y * down};
  Area area = visiblePart(part, place);
  if (area.isEmpty()) return;

  Source from = Source::choose(texture, part, place);
  if (!from.isUpright()) return turn(from, area, Tint(tint));
  if (from.isUnscaled()) {
    from.place.tx = place.tx = static_cast<float>(firstPixel(place.tx));
    from.place.ty = place.ty = static_cast<float>(firstPixel(place.ty));
    area = visiblePart(part, place);
    if (area.isEmpty()) return;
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
  const Line across(columns.left, columns.right);
  const Line down(rows.left, rows.right);
  std::vector<Spots> spots;
  const int width = area.columns.right - area.columns.left;
  spots.reserve(width / 4 + 1);
  for (int x = area.columns.left; x < area.columns.right; x += 4) {
    spots.push_back(across.at((FOUR_CENTRES + (static_cast<float>(x) - place.tx)) / place.a));
  }
  const auto [begin, last] = std::minmax({spots.front().first[0], spots.back().first[3]});
  const int end = last + 2;
  m_mixed.resize(std::max<std::size_t>(m_mixed.size(), end));
  m_row.resize(std::max<std::size_t>(m_row.size(), spots.size() * 4));

  for (int y = area.rows.left; y < area.rows.right; ++y) {
    const Spots between = down.at(Floats{} + (static_cast<float>(y) + 0.5F - place.ty) / place.d);
    const std::uint32_t* row = pixels.row(between.first[0]);
    if (between.weight[0] != 0) {
      mixRows(m_mixed.data() + begin, row + begin, row + pixels.width + begin, between.weight[0],
              end - begin);
      row = m_mixed.data();
    }
    // Sprites are empty at both ends of most rows.
    const auto isFilled = [row](const Spots& four) {
      return (pair(row + four.first[0]) | pair(row + four.first[1]) | pair(row + four.first[2]) |
              pair(row + four.first[3])) != 0;
    };
    const auto from = std::ranges::find_if(spots, isFilled);
    auto to = spots.end();
    while (to != from && !isFilled(to[-1])) --to;
    std::uint32_t* mixed = m_row.data();
    for (auto four = from; four != to; ++four, mixed += 4) {
      const auto& [at, weight] = *four;
      store(mixed, mixPairs(row + at[0], row + at[1], row + at[2], row + at[3], weight));
    }
    const int left = area.columns.left + 4 * static_cast<int>(from - spots.begin());
    const int right = area.columns.left + 4 * static_cast<int>(to - spots.begin());
    blend(y, {left, std::min(right, area.columns.right)}, m_row.data(), tint);
  }
}

void Canvas::turn(const Source& source, const Area& area, const Tint& tint) {
  const Affine back = source.place.inverse();
  const Line across(source.columns.left, source.columns.right);
  const Line down(source.rows.left, source.rows.right);
  const std::uint32_t* const texels = source.pixels.data.data();
  const std::ptrdiff_t width = source.pixels.width;
  m_row.resize(std::max<std::size_t>(m_row.size(), m_pixels.width + 4));
  for (int y = area.rows.left; y < area.rows.right; ++y) {
    const Run run = common(runOf(m_points, y), area.columns);
    const Vec2 start = back.apply({static_cast<float>(run.left), static_cast<float>(y) + 0.5F});
    std::uint32_t* to = m_row.data();
    for (int x = 0; x < run.right - run.left; x += 4, to += 4) {
      const Floats along = FOUR_CENTRES + static_cast<float>(x);
      const Spots column = across.at(start.x + along * back.a);
      const Spots row = down.at(start.y + along * back.b);
      const auto at = [&](int i) { return texels + row.first[i] * width + column.first[i]; };
      const Four upper = mixPairs(at(0), at(1), at(2), at(3), column.weight);
      const Four lower = mixPairs(at(0) + width, at(1) + width, at(2) + width, at(3) + width, column.weight);
      store(to, mix(upper, lower, row.weight));
    }
    blend(y, run, m_row.data(), tint);
  }
}

}  // namespace engine
