/*
 * Reads PNG bytes through libpng into pixels with colours multiplied by alpha, writes such pixels
 * to a file, and tells a size from the head alone. A PngReader serves one picture: begin() sets
 * libpng to give four bytes a pixel, then the rows go one by one to a Shrinker, which multiplies
 * and shrinks them. Setting up and reading rows run inside m_attempt, and a failure or a stop
 * gives empty pixels, not half a picture.
 */
#include <png.h>

#include <algorithm>

#include "engine/draw/Decoding.h"

namespace engine {

namespace {

constexpr std::string_view HEAD("\x89PNG\r\n\x1a\n\0\0\0\rIHDR", 16);
constexpr std::string_view END("\0\0\0\0IEND\xae\x42\x60\x82", 12);

std::uint32_t divided(std::uint32_t pixel) {
  const std::uint32_t alpha = pixel >> 24;
  if (alpha == 255 || alpha == 0) return pixel;
  std::uint32_t result = alpha << 24;
  for (int shift = 0; shift < 24; shift += 8) {
    // Undoes multiplied() as nearly as rounding allows: 200 at alpha 128 was kept as 100 and comes
    // back as 25564 / 128 = 199. The limit keeps a colour above its alpha from spilling into the
    // next channel.
    result |= std::min(255U, ((pixel >> shift & 255) * 255 + alpha / 2) / alpha) << shift;
  }
  return result;
}

class PngReader {
 public:
  PngReader(std::string_view bytes, const Reading& reading)
      : m_rest(bytes),
        m_reading(reading),
        m_png(png_create_read_struct(PNG_LIBPNG_VER_STRING, &m_attempt, &PngReader::fail,
                                     [](png_structp, png_const_charp) {})),
        m_info(m_png ? png_create_info_struct(m_png) : nullptr) {}
  ~PngReader() { png_destroy_read_struct(&m_png, &m_info, nullptr); }
  PngReader(const PngReader&) = delete;
  PngReader& operator=(const PngReader&) = delete;

  Pixels read() {
    if (!m_info || !m_attempt([this] { begin(); })) return {};
    const unsigned width = png_get_image_width(m_png, m_info);
    const unsigned height = png_get_image_height(m_png, m_info);
    Shrinker picture(width, height, halvingsFor(m_reading, width, height));
    // What comes in several passes is there only after the last one.
    const std::size_t rows = m_passes > 1 ? height : 1;
    // libpng adds each pass to what the row already holds, so with several passes the buffer keeps
    // the whole picture, and y % rows is y. With one pass it is 0, and a single row is used again.
    std::vector<std::uint32_t> pixels(rows * width);
    for (int pass = 1; pass <= m_passes; ++pass) {
      for (std::size_t y = 0; y < height; ++y) {
        std::uint32_t* row = pixels.data() + y % rows * width;
        if (isStopped(m_reading) || !readRow(row)) return {};
        if (pass == m_passes) picture.add(row);
      }
    }
    return picture.take();
  }

 private:
  static void fail(png_structp png, png_const_charp) {
    static_cast<Attempt*>(png_get_error_ptr(png))->fail();
  }

  static void readBytes(png_structp png, png_bytep to, std::size_t size) {
    std::string_view& rest = *static_cast<std::string_view*>(png_get_io_ptr(png));
    // png_error() doesn't return, so the copy below is never longer than what is left.
    if (size > rest.size()) png_error(png, "torn");
    std::copy_n(rest.data(), size, to);
    rest.remove_prefix(size);
  }

  // Every picture then has rows of red, green, blue and alpha, a byte each.
  void begin() {
    png_set_read_fn(m_png, &m_rest, &PngReader::readBytes);
    png_set_keep_unknown_chunks(m_png, PNG_HANDLE_CHUNK_NEVER, nullptr, -1);  // texts and colour profiles
    png_read_info(m_png, m_info);
    // These settings belong between png_read_info() and png_read_update_info(). They turn
    // palettes, grey and 16-bit channels into three bytes and give 255 to a picture without alpha,
    // so a row fills exactly width words of 32 bits.
    png_set_expand(m_png);
    png_set_strip_16(m_png);
    png_set_gray_to_rgb(m_png);
    png_set_add_alpha(m_png, 255, PNG_FILLER_AFTER);
    m_passes = png_set_interlace_handling(m_png);
    png_read_update_info(m_png, m_info);
  }

  bool readRow(std::uint32_t* row) {
    return m_attempt([&] { png_read_row(m_png, reinterpret_cast<png_bytep>(row), nullptr); });
  }

  // libpng keeps the addresses of m_attempt and m_rest, and m_info is made from m_png, so it must
  // stay declared after it.
  Attempt m_attempt;
  std::string_view m_rest;
  const Reading& m_reading;
  png_structp m_png;
  png_infop m_info;
  int m_passes = 1;
};

}  // namespace

Pixels decodePng(std::string_view bytes, const Reading& reading) {
  return PngReader(bytes, reading).read();
}

bool writePng(const Pixels& pixels, const std::string& path) {
  if (pixels.data.empty()) return false;
  std::vector<std::uint32_t> plain(pixels.data.size());
  std::ranges::transform(pixels.data, plain.begin(), divided);
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = static_cast<png_uint_32>(pixels.width);
  image.height = static_cast<png_uint_32>(pixels.height);
  image.format = PNG_FORMAT_RGBA;
  return png_image_write_to_file(&image, path.c_str(), 0, plain.data(), 0, nullptr) != 0;
}

Size sizeOfPng(std::string_view bytes) {
  if (!bytes.starts_with(HEAD) || !bytes.substr(HEAD.size() + 8).ends_with(END)) return {};
  const auto number = [&](std::size_t at) {
    std::uint32_t result = 0;
    // The highest byte comes first: 0, 0, 1, 44 is 300. Without the cast, a byte from 128 up could
    // be negative and set all the higher bits.
    for (const char byte : bytes.substr(at, 4)) result = result << 8 | static_cast<unsigned char>(byte);
    return static_cast<float>(result);
  };
  return {number(HEAD.size()), number(HEAD.size() + 4)};
}

}  // namespace engine
