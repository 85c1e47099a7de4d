/*
 * Draws textures into rows of pixels, four pixels at a time where texels are mixed. Each pixel's
 * centre is taken back to a position in the texture, `Line` turns that into a texel and a weight
 * for its neighbour, and the mixed colours go to `blend`, which clips them. `copy` needs no
 * mixing, `stretch` shares one set of column positions between all rows, and `turn` works out both
 * directions for each pixel. The mixing ways first narrow a row to its filled texels where they
 * can.
 */
#include <cmath>

#include "engine/draw/Brush.h"

namespace engine {

// A row or column of texels, of which those in `part` are read.
class Brush::Line {
 public:
  explicit Line(Run part)
      : m_low(Floats{} + static_cast<float>(part.left)),
        m_high(Floats{} + static_cast<float>(part.right - 1)),
        m_last(Ints{} + std::max(part.right - 2, 0)) {}

  // Positions outside (and those that are no number) take the nearest texel, so nothing else is ever read.
  Spots at(Floats position) const {
    // The centre of texel n lies at n + 0.5. So position 2.75 becomes 2.25, or 576 in steps of
    // 1/256: texel 2, with a weight of 64 for texel 3.
    Floats inside = position - 0.5F;
    inside = inside > m_low ? inside : m_low;
    inside = inside < m_high ? inside : m_high;
    const Ints fixed = __builtin_convertvector(inside * 256 + 0.5F, Ints);
    Ints first = fixed >> 8;
    // Keeps the next texel inside the part too. At the last of four texels `first` is 2 instead of
    // 3, and the weight becomes the full 256.
    first = first < m_last ? first : m_last;
    // The factor repeats the weight in both 16-bit halves of each number.
    return {first, std::bit_cast<Four>(fixed - (first << 8)) * 0x10001};
  }

 private:
  Floats m_low;
  Floats m_high;
  Ints m_last;
};

namespace {

// How many rows of texels are fetched ahead.
constexpr std::ptrdiff_t AHEAD = 4;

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
  // The pairs lie one after the other, so even places hold the left texels and odd places their
  // right neighbours.
  return mix(Four{upper[0], upper[2], lower[0], lower[2]}, Four{upper[1], upper[3], lower[1], lower[3]},
             weight);
}

// What some rows of texels fill in a row of pixels where texel x begins at `origin` + x * `step`. Mixed with
// its neighbour, each reaches a little further.
Run filledPixels(const Texels& texels, Run rows, float origin, float step) {
  Run filled;
  for (int row = rows.left; row < rows.right; ++row)
    filled = joined(filled, texels.texture->filled(texels.halvings).rows[row]);
  if (filled.isEmpty()) return {};
  // A mirrored texture has a negative step, which swaps the two ends.
  const auto [low, high] = std::minmax({origin + static_cast<float>(filled.left - 1) * step,
                                        origin + static_cast<float>(filled.right + 1) * step});
  return between(low, high);
}

void mixRows(std::uint32_t* to, const std::uint32_t* a, const std::uint32_t* b, std::uint32_t weight,
             int count) {
  const Four weights = Four{} + weight;
  for (; count >= 4; count -= 4, to += 4, a += 4, b += 4) store(to, mix(load(a), load(b), weights));
  for (; count > 0; --count) *to++ = mix(Four{} + *a++, Four{} + *b++, weights)[0];
}

}  // namespace

void Brush::copy(const Texels& texels, const Area& area) {
  const Pixels& pixels = texels.texture->shrunk(texels.halvings);
  // The texture is only moved here, so `blend` can read its rows directly. With `tx` at 100,
  // column 120 shows texel 20.
  const int left = area.columns.left - static_cast<int>(texels.place.tx);
  const int top = static_cast<int>(texels.place.ty);
  for (int y = area.rows.left; y < area.rows.right; ++y) blend(y, area.columns, pixels.row(y - top) + left);
}

// Each row is first mixed from the two rows of texels around it, then along itself.
void Brush::stretch(const Texels& texels, const Area& area) {
  const Pixels& pixels = texels.texture->shrunk(texels.halvings);
  const Affine& place = texels.place;
  const Line across(texels.columns);
  const Line down(texels.rows);
  m_spots.clear();
  for (int x = area.columns.left; x < area.columns.right; x += 4)
    m_spots.push_back(across.at((FOUR_CENTRES + static_cast<float>(x) - place.tx) / place.a));
  m_mixed.resize(std::max<std::size_t>(m_mixed.size(), pixels.width));
  std::uint32_t* const colors = row(area.columns.length());

  for (int y = area.rows.left; y < area.rows.right; ++y) {
    const Spots between = down.at(Floats{} + (static_cast<float>(y) + 0.5F - place.ty) / place.d);
    const int upper = between.first[0];
    const Run run = common(area.columns, filledPixels(texels, {upper, upper + 2}, place.tx, place.a));
    if (run.isEmpty()) continue;
    // Whole groups of four that cover the run. If the area begins at 10 and the run goes from 17
    // to 25, groups 1 to 3 are mixed, which are pixels 14 to 25.
    const auto from = m_spots.begin() + (run.left - area.columns.left) / 4;
    const auto to = m_spots.begin() + (run.right - area.columns.left + 3) / 4;
    const std::uint32_t* row = pixels.row(upper);
    // In a mirrored texture the last pixel has the lowest texel.
    const auto [begin, last] = std::minmax({from->first[0], to[-1].first[3]});
    fetch(row + AHEAD * pixels.width + begin, last - begin);
    if (between.weight[0] != 0) {
      // Mixed texels keep the column they have in the texture, so the positions in `m_spots` fit
      // either row. The count takes in the right neighbour of `last`.
      mixRows(m_mixed.data() + begin, row + begin, row + pixels.width + begin, between.weight[0],
              last + 2 - begin);
      row = m_mixed.data();
    }
    std::uint32_t* mixed = colors;
    for (auto four = from; four != to; ++four, mixed += 4) {
      const auto& [at, weight] = *four;
      store(mixed, mixPairs(row + at[0], row + at[1], row + at[2], row + at[3], weight));
    }
    // `colors` begins with the first whole group, so the run has to begin there as well, even if
    // that is up to three pixels before the filled ones.
    const int left = area.columns.left + 4 * static_cast<int>(from - m_spots.begin());
    blend(y, {left, run.right}, colors);
  }
}

void Brush::turn(const Stroke& stroke, const Area& area) {
  const Texels& from = stroke.texels;
  const Pixels& pixels = from.texture->shrunk(from.halvings);
  const std::span<const Vec2> corners = m_sketch.pointsOf(stroke);
  const Affine back = from.place.inverse();
  const Line across(from.columns);
  const Line down(from.rows);
  const std::uint32_t* const texels = pixels.data.data();
  const std::ptrdiff_t width = pixels.width;
  std::uint32_t* const colors = row(area.columns.length());
  for (int y = area.rows.left; y < area.rows.right; ++y) {
    Run run = common(runOf(corners, y), area.columns);
    if (run.isEmpty()) continue;
    // The texture position for column 0 at the middle of this row; each column further adds
    // `back.a` and `back.b`.
    const Vec2 start = back.apply({0, static_cast<float>(y) + 0.5F});
    // Turned by less than half a right angle, a row of pixels crosses few rows of texels.
    if (std::abs(back.a) > std::abs(back.b)) {
      const auto [above, below] = std::minmax({start.y + static_cast<float>(run.left) * back.b,
                                               start.y + static_cast<float>(run.right) * back.b});
      // The margin makes up for the cut-off fractions and for the neighbouring row that is mixed
      // in.
      const Run rows{static_cast<int>(above) - 1, static_cast<int>(below) + 2};
      // Solves the column's formula for the pixel: with `start.x` at 10 and `back.a` at 0.5, texel
      // 0 begins at pixel -20 and each texel is 2 pixels wide. The condition above rules out a
      // `back.a` of 0.
      run = common(run, filledPixels(from, common(rows, from.rows), -start.x / back.a, 1 / back.a));
    }
    std::uint32_t* to = colors;
    for (int x = run.left; x < run.right; x += 4, to += 4) {
      const Floats along = FOUR_CENTRES + static_cast<float>(x);
      const Spots column = across.at(start.x + along * back.a);
      const Spots row = down.at(start.y + along * back.b);
      const auto at = [&](int i) { return texels + row.first[i] * width + column.first[i]; };
      fetch(at(0) + AHEAD * width, 1);
      const Four upper = mixPairs(at(0), at(1), at(2), at(3), column.weight);
      const Four lower = mixPairs(at(0) + width, at(1) + width, at(2) + width, at(3) + width, column.weight);
      // Along both rows of texels first, then between them. An empty run skips this loop, and
      // `blend` then draws nothing.
      store(to, mix(upper, lower, row.weight));
    }
    blend(y, run, colors);
  }
}

}  // namespace engine
