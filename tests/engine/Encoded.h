/*
 * Makes PNG and JPEG files in memory with libpng and libjpeg, in the variants that a decoder may
 * meet. The caller describes the format in a small struct and hands over a function that gives the
 * raw samples of a row.
 */
#pragma once

#include <stdio.h>

#include <jpeglib.h>
#include <png.h>

#include <cstdlib>
#include <functional>
#include <string>

namespace engine {

// Photos as other programs make them. A row is its samples, as the format has them.
using Rows = std::function<std::string(int y)>;

struct PngKind {
  int bits = 8;
  int colors = PNG_COLOR_TYPE_RGB_ALPHA;
  int interlace = PNG_INTERLACE_NONE;
};

// A row must hold at least the bytes its kind needs: 3 pixels of 8-bit RGBA are 12.
inline std::string png(int width, int height, PngKind kind, const Rows& rows) {
  std::string bytes;
  png_structp writer = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
  png_infop info = png_create_info_struct(writer);
  const auto write = [](png_structp png, png_bytep data, std::size_t size) {
    static_cast<std::string*>(png_get_io_ptr(png))->append(reinterpret_cast<char*>(data), size);
  };
  png_set_write_fn(writer, &bytes, write, nullptr);
  png_set_IHDR(writer, info, width, height, kind.bits, kind.colors, kind.interlace, PNG_COMPRESSION_TYPE_BASE,
               PNG_FILTER_TYPE_BASE);
  png_write_info(writer, info);
  // An interlaced picture takes seven passes, and libpng wants all rows in each, so rows is asked
  // again and must answer the same.
  for (int passes = png_set_interlace_handling(writer); passes > 0; --passes)
    for (int y = 0; y < height; ++y) png_write_row(writer, reinterpret_cast<png_const_bytep>(rows(y).data()));
  png_write_end(writer, info);
  png_destroy_write_struct(&writer, &info);
  return bytes;
}

struct JpegKind {
  int channels = 3;
  J_COLOR_SPACE colors = JCS_RGB;
  bool isProgressive = false;
};

inline std::string jpeg(int width, int height, JpegKind kind, const Rows& rows) {
  jpeg_compress_struct writer{};
  jpeg_error_mgr errors{};
  writer.err = jpeg_std_error(&errors);
  jpeg_create_compress(&writer);
  unsigned char* data = nullptr;
  unsigned long size = 0;
  jpeg_mem_dest(&writer, &data, &size);
  writer.image_width = width;
  writer.image_height = height;
  writer.input_components = kind.channels;
  writer.in_color_space = kind.colors;
  // The defaults depend on the colour space of the input, so that has to be set before.
  jpeg_set_defaults(&writer);
  jpeg_set_quality(&writer, 90, TRUE);
  if (kind.isProgressive) jpeg_simple_progression(&writer);
  jpeg_start_compress(&writer, TRUE);
  for (int y = 0; y < height; ++y) {
    // A copy of its own, as libjpeg takes pointers to samples that aren't const.
    std::string row = rows(y);
    auto* samples = reinterpret_cast<JSAMPLE*>(row.data());
    jpeg_write_scanlines(&writer, &samples, 1);
  }
  jpeg_finish_compress(&writer);
  jpeg_destroy_compress(&writer);
  // libjpeg has allocated the buffer and leaves it to the caller, so it is copied and then freed.
  std::string bytes(reinterpret_cast<char*>(data), size);
  std::free(data);
  return bytes;
}

}  // namespace engine
