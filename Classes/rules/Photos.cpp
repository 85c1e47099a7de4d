#include "Classes/rules/Photos.h"

#include <algorithm>
#include <cstddef>

namespace rules {
namespace {

constexpr std::size_t SIGNATURE = 8;  // of a PNG; then its chunks follow
constexpr std::string_view PNG_HEAD("\x89PNG\r\n\x1a\n\0\0\0\rIHDR", 16);
constexpr std::string_view JPEG_HEAD("\xff\xd8\xff");

unsigned byteAt(std::string_view bytes, std::size_t at) {
  return at < bytes.size() ? static_cast<unsigned char>(bytes[at]) : 0;
}

// Most significant byte first; what is missing counts as 0.
double numberAt(std::string_view bytes, std::size_t at, std::size_t size) {
  double number = 0;
  for (std::size_t i = 0; i < size; ++i) number = number * 256 + byteAt(bytes, at + i);
  return number;
}

bool isSize(double width, double height, double most = MOST_PHOTO_PIXELS) {
  return width > 0 && height > 0 && width * height <= most;
}

// A picture may come with texts and a profile, of which each unfolds by itself: into eight megabytes at most.
bool hasFewTexts(std::string_view bytes) {
  constexpr int most = 10;
  int texts = 0;
  for (std::size_t at = SIGNATURE; at < bytes.size();) {
    const std::string_view kind = bytes.substr(std::min(at + 4, bytes.size()), 4);
    if (kind == "zTXt" || kind == "iTXt" || kind == "iCCP") ++texts;
    at += 12 + static_cast<std::size_t>(numberAt(bytes, at, 4));
  }
  return texts <= most;
}

bool isPng(std::string_view bytes) {
  const std::size_t size = PNG_HEAD.size();
  const bool isInterlaced = byteAt(bytes, size + 12) != 0;
  return bytes.starts_with(PNG_HEAD) &&
         isSize(numberAt(bytes, size, 4), numberAt(bytes, size + 4, 4),
                isInterlaced ? MOST_INTERLACED_PIXELS : MOST_PHOTO_PIXELS) &&
         hasFewTexts(bytes);
}

// Behind the size a photo is drawn in scans, each over all of it: phones write one, others up to twenty. A
// few bytes are enough for one more, and whoever sees a hundred thousand waits for half an hour.
bool hasFewScans(std::string_view frame) {
  constexpr int most = 50;
  int scans = 0;
  for (std::size_t at = 0; at + 1 < frame.size();) {
    const unsigned kind = byteAt(frame, at + 1);
    const bool isMark = byteAt(frame, at) == 0xFF && kind != 0xFF;
    if (!isMark || kind <= 0x01 || (kind >= 0xD0 && kind <= 0xD7)) {  // in the middle of a scan
      at += isMark ? 2 : 1;
      continue;
    }
    if (kind == 0xD9) break;
    if (kind == 0xDA && ++scans > most) return false;
    at += 2 + static_cast<std::size_t>(numberAt(frame, at + 2, 2));
  }
  return true;
}

// Its segments follow each other; one of those that begin a frame has the size.
bool isJpeg(std::string_view bytes) {
  for (std::size_t at = 2; at < bytes.size();) {
    if (byteAt(bytes, at) != 0xFF) return false;
    const unsigned kind = byteAt(bytes, at + 1);
    if (kind == 0xFF) {  // may fill the gap between two
      ++at;
      continue;
    }
    // These have no length, and come before no photo's size. Who takes what follows for one overlooks the
    // size.
    if (kind <= 0x01 || (kind >= 0xD0 && kind <= 0xD9)) return false;
    const bool isTable = kind == 0xC4 || kind == 0xC8 || kind == 0xCC;
    if (kind >= 0xC0 && kind <= 0xCF && !isTable)
      return isSize(numberAt(bytes, at + 7, 2), numberAt(bytes, at + 5, 2)) && hasFewScans(bytes.substr(at));
    at += 2 + static_cast<std::size_t>(numberAt(bytes, at + 2, 2));
  }
  return false;
}

}  // namespace

PhotoKind kindOfPhoto(std::string_view bytes) {
  if (isPng(bytes)) return PhotoKind::PNG;
  return bytes.starts_with(JPEG_HEAD) && isJpeg(bytes) ? PhotoKind::JPEG : PhotoKind::NONE;
}

}  // namespace rules
