/*
 * Gives the bytes of a picture to the decoder that its first bytes call for, and makes the decoded
 * rows smaller as they come. A decoder asks halvingsFor() how often to halve, then hands a
 * Shrinker its rows from the top down. Besides the result, that holds only the sums of one row of
 * squares, so it needs no copy of the whole picture.
 */
#include "engine/draw/PictureFile.h"

#include <algorithm>

#include "engine/draw/Decoding.h"

namespace engine {

namespace {

std::uint32_t multiplied(std::uint32_t pixel) {
  const std::uint32_t alpha = pixel >> 24;
  if (alpha == 255) return pixel;
  std::uint32_t result = alpha << 24;
  for (int shift = 0; shift < 24; shift += 8) {
    // The 127 rounds to the nearest: 200 at alpha 128 gives 25727 / 255 = 100.
    result |= (((pixel >> shift & 255) * alpha + 127) / 255) << shift;
  }
  return result;
}

}  // namespace

Pixels decodePicture(std::string_view bytes, const Reading& reading) {
  if (bytes.starts_with("\x89PNG")) return decodePng(bytes, reading);
  if (bytes.starts_with("\xff\xd8")) return decodeJpeg(bytes, reading);
  return {};
}

int halvingsFor(const Reading& reading, unsigned width, unsigned height) {
  int halvings = 0;
  if (reading.side <= 0) return halvings;
  // 1000 by 600 with a side of 200 goes 1000, 500, 250 and stops there, as 250 is below 400: two
  // halvings.
  for (double side = std::max(width, height); side >= 2.0 * reading.side; side /= 2) ++halvings;
  return halvings;
}

Shrinker::Shrinker(unsigned width, unsigned height, int halvings)
    : m_width(width), m_height(height), m_halvings(halvings) {
  // Rounds up, so that a square that is cut off still gets its pixel: 5 with one halving gives 3.
  const auto shrunk = [&](unsigned side) { return static_cast<int>(((side - 1) >> halvings) + 1); };
  m_pixels = {shrunk(width), shrunk(height), {}};
  m_pixels.data.reserve(static_cast<std::size_t>(m_pixels.width) * m_pixels.height);
  if (halvings > 0) m_sums.resize(m_pixels.width);
}

void Shrinker::add(const std::uint32_t* row) {
  ++m_rows;
  if (m_halvings == 0) {
    std::transform(row, row + m_width, std::back_inserter(m_pixels.data), multiplied);
    return;
  }
  for (unsigned x = 0; x < m_width; ++x) {
    const std::uint32_t pixel = multiplied(row[x]);
    auto& sums = m_sums[x >> m_halvings];
    for (int channel = 0; channel < 4; ++channel) sums[channel] += pixel >> 8 * channel & 255;
  }
  const unsigned square = 1U << m_halvings;
  // A last row of squares that is cut off is finished only when exactly m_height rows have come.
  if (m_rows % square == 0 || m_rows == m_height) finishRow();
}

// The last squares may be cut off.
void Shrinker::finishRow() {
  const unsigned square = 1U << m_halvings;
  const std::uint64_t rows = (m_rows - 1) % square + 1;
  for (unsigned left = 0; left < m_width; left += square) {
    auto& sums = m_sums[left >> m_halvings];
    const std::uint64_t count = rows * std::min(square, m_width - left);
    std::uint32_t pixel = 0;
    for (int channel = 0; channel < 4; ++channel)
      pixel |= static_cast<std::uint32_t>((sums[channel] + count / 2) / count) << 8 * channel;
    m_pixels.data.push_back(pixel);
    sums = {};
  }
}

}  // namespace engine
