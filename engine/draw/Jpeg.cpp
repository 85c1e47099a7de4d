#include <stdio.h>

#include <jpeglib.h>

#include <algorithm>

#include "engine/draw/Decoding.h"

namespace engine {

namespace {

constexpr std::uint32_t OPAQUE = 0xff000000;

class JpegReader {
 public:
  JpegReader(std::string_view bytes, const Reading& reading) : m_bytes(bytes), m_reading(reading) {
    m_jpeg.err = jpeg_std_error(&m_errors);
    m_jpeg.client_data = this;
    // Else the library ends the program, and writes to its standard error output.
    m_errors.error_exit = [](j_common_ptr jpeg) { of(jpeg).m_attempt.fail(); };
    m_errors.emit_message = [](j_common_ptr, int) {};
    m_progress.progress_monitor = [](j_common_ptr jpeg) {
      if (isStopped(of(jpeg).m_reading)) of(jpeg).m_attempt.fail();
    };
  }
  ~JpegReader() { jpeg_destroy_decompress(&m_jpeg); }
  JpegReader(const JpegReader&) = delete;
  JpegReader& operator=(const JpegReader&) = delete;

  Pixels read() {
    if (!m_attempt([this] { begin(); })) return {};
    Shrinker picture(m_jpeg.output_width, m_jpeg.output_height, m_halvings);
    std::vector<JSAMPLE> samples(std::size_t{m_jpeg.output_width} * m_jpeg.output_components);
    std::vector<std::uint32_t> row(m_jpeg.output_width);
    while (m_jpeg.output_scanline < m_jpeg.output_height) {
      if (!readRow(samples.data())) return {};
      for (std::size_t x = 0; x < row.size(); ++x)
        row[x] = isPrinted() ? fromInks(&samples[4 * x]) : fromLight(&samples[3 * x]);
      picture.add(row.data());
    }
    return picture.take();
  }

 private:
  static JpegReader& of(j_common_ptr jpeg) { return *static_cast<JpegReader*>(jpeg->client_data); }

  void begin() {
    jpeg_create_decompress(&m_jpeg);
    m_jpeg.progress = &m_progress;
    jpeg_mem_src(&m_jpeg, reinterpret_cast<const unsigned char*>(m_bytes.data()), m_bytes.size());
    jpeg_read_header(&m_jpeg, TRUE);
    m_jpeg.out_color_space = isPrinted() ? JCS_CMYK : JCS_RGB;
    // The library halves up to three times by itself, and then takes less time and memory for all the rest.
    m_halvings = halvingsFor(m_reading, m_jpeg.image_width, m_jpeg.image_height);
    const int own = std::min(m_halvings, 3);
    m_jpeg.scale_num = 1;
    m_jpeg.scale_denom = 1U << own;
    m_halvings -= own;
    jpeg_start_decompress(&m_jpeg);
  }

  bool readRow(JSAMPLE* row) {
    return m_attempt([&] { jpeg_read_scanlines(&m_jpeg, &row, 1); });
  }

  // Made for paper, in cyan, magenta, yellow and black.
  bool isPrinted() const { return m_jpeg.num_components == 4; }

  static std::uint32_t fromLight(const JSAMPLE* rgb) {
    return OPAQUE | static_cast<std::uint32_t>(rgb[0] | rgb[1] << 8 | rgb[2] << 16);
  }

  // Most programs tell where there is no ink, and say so by their mark.
  std::uint32_t fromInks(const JSAMPLE* inks) const {
    const auto bare = [&](int ink) { return m_jpeg.saw_Adobe_marker ? inks[ink] : 255 - inks[ink]; };
    std::uint32_t pixel = OPAQUE;
    for (int ink = 0; ink < 3; ++ink)
      pixel |= static_cast<std::uint32_t>((bare(ink) * bare(3) + 127) / 255) << 8 * ink;
    return pixel;
  }

  Attempt m_attempt;
  const std::string_view m_bytes;
  const Reading& m_reading;
  jpeg_decompress_struct m_jpeg{};
  jpeg_error_mgr m_errors{};
  jpeg_progress_mgr m_progress{};
  int m_halvings = 0;  // that are left to do
};

}  // namespace

Pixels decodeJpeg(std::string_view bytes, const Reading& reading) {
  return JpegReader(bytes, reading).read();
}

}  // namespace engine
