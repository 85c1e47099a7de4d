/*
 * Keeps a picture's pixels and their halved versions, each made when first asked for. The pixels
 * come at once or from a function that the first call of pixels() runs; shrunk() builds on them
 * level by level and notes where each level isn't empty. Both fill mutable members without a lock,
 * so a level must be ready before several threads draw from it.
 */
#include "engine/draw/Texture.h"

#include <algorithm>

namespace engine {

namespace {

std::uint32_t mean(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
  constexpr std::uint32_t everySecond = 0x00ff00ff;
  // Two channels are added at once, each with 16 bits of room, as 4 * 255 + 2 is only 1022. The 2
  // rounds: 255, 255, 0 and 0 give 512 >> 2 = 128.
  const auto sum = [&](int shift) {
    return (a >> shift & everySecond) + (b >> shift & everySecond) + (c >> shift & everySecond) +
           (d >> shift & everySecond) + 0x00020002;
  };
  return (sum(0) >> 2 & everySecond) | (sum(8) >> 2 & everySecond) << 8;
}

Pixels halved(const Pixels& from) {
  // An odd side is rounded up, and its last texel counts twice: 5 becomes 3.
  Pixels result{(from.width + 1) / 2, (from.height + 1) / 2, {}};
  result.data.reserve(static_cast<std::size_t>(result.width) * result.height);
  for (int y = 0; y < from.height; y += 2) {
    const std::uint32_t* upper = from.row(y);
    const std::uint32_t* lower = from.row(std::min(y + 1, from.height - 1));
    for (int x = 0; x < from.width; x += 2) {
      const int next = std::min(x + 1, from.width - 1);
      result.data.push_back(mean(upper[x], upper[next], lower[x], lower[next]));
    }
  }
  return result;
}

// A picture that is only one texel wide or high, with that one repeated.
Pixels doubled(const Pixels& from) {
  Pixels result{std::max(from.width, 2), std::max(from.height, 2), {}};
  for (int y = 0; y < result.height; ++y) {
    for (int x = 0; x < result.width; ++x)
      result.data.push_back(from.row(std::min(y, from.height - 1))[std::min(x, from.width - 1)]);
  }
  return result;
}

Filled filledIn(const Pixels& pixels) {
  Filled result;
  for (int y = 0; y < pixels.height; ++y) {
    const std::uint32_t* row = pixels.row(y);
    Run run{0, pixels.width};
    while (!run.isEmpty() && row[run.left] == 0) ++run.left;
    while (!run.isEmpty() && row[run.right - 1] == 0) --run.right;
    // An empty row is added too, so that the index of a run is its row in the picture.
    result.rows.push_back(run);
    if (!run.isEmpty()) result.box = {joined(result.box.columns, run), joined(result.box.rows, {y, y + 1})};
  }
  return result;
}

std::uint64_t nextId() {
  static std::uint64_t last = 0;
  return ++last;
}

}  // namespace

Texture::Texture(Pixels pixels)
    : m_size{static_cast<float>(pixels.width), static_cast<float>(pixels.height)},
      m_id(nextId()),
      m_pixels(std::move(pixels)) {}

Texture::Texture(Size size, std::function<Pixels()> read)
    : m_size(size), m_id(nextId()), m_read(std::move(read)) {}

const Pixels& Texture::pixels() const {
  // The function is taken out before it runs, so it runs once, and what it holds is freed
  // afterwards. If it gives no pixels, they stay empty.
  if (m_read) m_pixels = std::exchange(m_read, nullptr)();
  return m_pixels;
}

const Pixels& Texture::shrunk(int halvings) const {
  const Pixels& whole = pixels();
  // The first entry stays empty where the whole picture serves as level 0. Asking for level 2 of
  // 100 by 60 adds 50 by 30 and 25 by 15. Adding a deeper level later may move the entries, so a
  // reference from here doesn't outlast that.
  if (m_shrunk.empty()) {
    const bool isThin = std::min(whole.width, whole.height) == 1;
    m_shrunk.push_back(isThin ? doubled(whole) : Pixels());
  }
  while (!isReady(halvings)) m_shrunk.push_back(halved(m_shrunk.size() == 1 ? whole : m_shrunk.back()));
  const auto at = [&](std::size_t i) -> const Pixels& {
    return i == 0 && m_shrunk[0].data.empty() ? whole : m_shrunk[i];
  };
  while (m_filled.size() < m_shrunk.size()) m_filled.push_back(filledIn(at(m_filled.size())));
  return at(halvings);
}

}  // namespace engine
