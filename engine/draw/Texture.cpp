#include "engine/draw/Texture.h"

#include <SDL_image.h>

#include <algorithm>
#include <memory>

namespace engine {

namespace {

struct FreeSurface {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

Surface decode(SDL_RWops* stream) {
  if (IMG_isPNG(stream)) return Surface(IMG_LoadPNG_RW(stream));
  if (IMG_isJPG(stream)) return Surface(IMG_LoadJPG_RW(stream));
  return nullptr;
}

std::uint32_t multiplied(std::uint32_t pixel) {
  const std::uint32_t alpha = pixel >> 24;
  if (alpha == 255) return pixel;
  std::uint32_t result = alpha << 24;
  for (int shift = 0; shift < 24; shift += 8) {
    result |= (((pixel >> shift & 255) * alpha + 127) / 255) << shift;
  }
  return result;
}

std::uint32_t divided(std::uint32_t pixel) {
  const std::uint32_t alpha = pixel >> 24;
  if (alpha == 255 || alpha == 0) return pixel;
  std::uint32_t result = alpha << 24;
  for (int shift = 0; shift < 24; shift += 8) {
    result |= std::min(255U, ((pixel >> shift & 255) * 255 + alpha / 2) / alpha) << shift;
  }
  return result;
}

std::uint32_t mean(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
  constexpr std::uint32_t everySecond = 0x00ff00ff;
  const auto sum = [&](int shift) {
    return (a >> shift & everySecond) + (b >> shift & everySecond) + (c >> shift & everySecond) +
           (d >> shift & everySecond) + 0x00020002;
  };
  return (sum(0) >> 2 & everySecond) | (sum(8) >> 2 & everySecond) << 8;
}

Pixels halved(const Pixels& from) {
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

Size sizeOfPng(std::string_view bytes) {
  constexpr std::string_view head("\x89PNG\r\n\x1a\n\0\0\0\rIHDR", 16);
  constexpr std::string_view end("\0\0\0\0IEND\xae\x42\x60\x82", 12);
  if (!bytes.starts_with(head) || !bytes.substr(head.size() + 8).ends_with(end)) return {};
  const auto number = [&](std::size_t at) {
    std::uint32_t result = 0;
    for (const char byte : bytes.substr(at, 4)) result = result << 8 | static_cast<unsigned char>(byte);
    return static_cast<float>(result);
  };
  return {number(head.size()), number(head.size() + 4)};
}

Pixels decodePicture(const void* bytes, std::size_t size) {
  if (size == 0) return {};
  const std::unique_ptr<SDL_RWops, int (*)(SDL_RWops*)> stream(
      SDL_RWFromConstMem(bytes, static_cast<int>(size)), &SDL_RWclose);
  if (!stream) return {};
  Surface surface = decode(stream.get());
  if (surface) surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
  if (!surface || surface->w <= 0 || surface->h <= 0) return {};

  Pixels result{surface->w, surface->h, {}};
  result.data.resize(static_cast<std::size_t>(surface->w) * surface->h);
  for (int y = 0; y < result.height; ++y) {
    const auto* row = reinterpret_cast<const std::uint32_t*>(static_cast<const std::byte*>(surface->pixels) +
                                                             static_cast<std::size_t>(y) * surface->pitch);
    std::transform(row, row + result.width, result.row(y), multiplied);
  }
  return result;
}

bool writePng(const Pixels& pixels, const std::string& path) {
  if (pixels.data.empty()) return false;
  std::vector<std::uint32_t> plain(pixels.data.size());
  std::ranges::transform(pixels.data, plain.begin(), divided);
  const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(plain.data(), pixels.width, pixels.height, 32,
                                                           pixels.width * 4, SDL_PIXELFORMAT_RGBA32));
  return surface && IMG_SavePNG(surface.get(), path.c_str()) == 0;
}

Texture::Texture(Pixels pixels)
    : m_size{static_cast<float>(pixels.width), static_cast<float>(pixels.height)},
      m_id(nextId()),
      m_pixels(std::move(pixels)) {}

Texture::Texture(Size size, std::function<Pixels()> read)
    : m_size(size), m_id(nextId()), m_read(std::move(read)) {}

const Pixels& Texture::pixels() const {
  if (m_read) m_pixels = std::exchange(m_read, nullptr)();
  return m_pixels;
}

const Pixels& Texture::shrunk(int halvings) const {
  const Pixels& whole = pixels();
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
