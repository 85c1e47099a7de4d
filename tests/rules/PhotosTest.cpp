/*
 * Checks that the bytes of a photo tell its kind and whether it can be shown. The helpers build
 * just the parts that this takes, without real pixels, so even a picture of 900 million pixels is
 * a short string. Their literals end in s because a plain C string would stop at the first zero
 * byte.
 */
#include "Classes/rules/Photos.h"

#include <gtest/gtest.h>

#include <string>

namespace {

using namespace std::string_literals;
using rules::PhotoKind;

// Two or four bytes of a number, the most significant first.
std::string bytes(unsigned number, int size) {
  // The size is counted down before each shift, so the highest byte comes first: 1080 in two bytes
  // gives 04 and 38 in hexadecimal.
  std::string text;
  while (--size >= 0) text += static_cast<char>(number >> 8 * size & 0xFF);
  return text;
}

// After the signature comes the IHDR chunk with its 13 bytes: width, height, bit depth, colour
// type, compression, filter and, last, the interlacing. Its checksum is just zeros.
std::string png(unsigned width, unsigned height, bool isInterlaced = false) {
  return "\x89PNG\r\n\x1a\n\0\0\0\rIHDR"s + bytes(width, 4) + bytes(height, 4) + "\x08\x06\0\0"s +
         (isInterlaced ? '\1' : '\0') + "\0\0\0\0"s;
}

// Each is a whole zTXt chunk with a length of 4, its name, the 4 bytes and a checksum of zeros.
std::string texts(int count) {
  std::string all;
  while (--count >= 0) all += "\0\0\0\x04zTXta\0\0x\0\0\0\0"s;
  return all;
}

// What a phone writes stands before the size, with a small picture of its own.
std::string jpeg(unsigned width, unsigned height) {
  // A frame header of 16 by 16 inside the APP1 segment. Whoever just searches for its bytes takes
  // it for the photo's size. The real one follows behind a fill byte and a table, with the height
  // before the width.
  const std::string preview = "\xff\xc0\0\x11\x08\0\x10\0\x10"s;
  return "\xff\xd8\xff\xe1"s + bytes(static_cast<unsigned>(preview.size()) + 2, 2) + preview +
         "\xff\xff\xc4\0\x04xx\xff\xc2\0\x11\x08"s + bytes(height, 2) + bytes(width, 2) + "\x03"s +
         std::string(9, '\1');
}

// After a remark that looks like the photo's end.
std::string scans(int count) {
  // Inside a scan, FF 00 stands for a plain FF and FF D0 is a restart marker, so neither of them
  // ends the scan.
  std::string text = "\xff\xfe\0\x04\xff\xd9"s;
  while (--count >= 0) text += "\xff\xda\0\x08\x01\x01\0\0\x3f\0ab\xff\0c\xff\xd0"s;
  return text;
}

TEST(PhotosTest, ItsHeadTellsWhetherAPhotoCanBeShown) {
  // Some phones put a film behind the photo.
  std::string motion = "\xff\xd9"s;
  // A hundred more starts of scans behind the end marker, which must not be counted with the
  // photo's own.
  for (int i = 0; i < 100; ++i) motion += "\xff\xda"s;
  // In the case that is passed over, FF D0 is a marker without a length. Whoever reads one there
  // takes FF C0 for 65,472 bytes, which are the 10 bytes of the true header and the 65,462 spaces,
  // and lands on a header of 8 by 8. The true size is 65,280 by 65,280.
  const struct {
    const char* what;
    std::string photo;
    PhotoKind kind;
  } cases[] = {
      {"a picture", png(1080, 720), PhotoKind::PNG},
      {"with a text", png(1080, 720) + texts(1), PhotoKind::PNG},
      {"with a library", png(1080, 720) + texts(1000), PhotoKind::NONE},
      {"as large as a phone's", png(8160, 6120), PhotoKind::PNG},
      {"as large, in several passes", png(8160, 6120, true), PhotoKind::NONE},
      {"smaller, in several passes", png(3200, 2400, true), PhotoKind::PNG},
      {"of 900 million pixels", png(30'000, 30'000), PhotoKind::NONE},
      {"whose size is no number of an int", png(0xFFFFFFFF, 0xFFFFFFFF), PhotoKind::NONE},
      {"without a size", png(0, 5), PhotoKind::NONE},
      {"torn", png(5, 5).substr(0, 20), PhotoKind::NONE},
      {"a phone's", jpeg(8160, 6120), PhotoKind::JPEG},
      {"larger than any phone's", jpeg(60'000, 60'000), PhotoKind::NONE},
      {"whose true size is passed over",
       "\xff\xd8\xff\xd0\xff\xc0\0\x11\x08\xff\0\xff\0\x03"s + std::string(65'462, ' ') +
           jpeg(8, 8).substr(2),
       PhotoKind::NONE},
      {"drawn in twenty scans", jpeg(8160, 6120) + scans(20) + motion, PhotoKind::JPEG},
      {"drawn a thousand times", jpeg(8160, 6120) + scans(1000), PhotoKind::NONE},
      {"torn before its size", jpeg(8, 8).substr(0, 12), PhotoKind::NONE},
      {"something else", "GIF89a", PhotoKind::NONE},
      {"nothing", "", PhotoKind::NONE},
  };
  for (const auto& [what, photo, kind] : cases) EXPECT_EQ(rules::kindOfPhoto(photo), kind) << what;
}

}  // namespace
