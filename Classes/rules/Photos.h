#pragma once

#include <string_view>

// Players' photos come from outside, and a small file can unfold into gigabytes.
namespace rules {

// As many pixels as phones make.
inline constexpr double MOST_PHOTO_PIXELS = 50'000'000;

// Whose rows can't be read one by one, since they come in several passes over the whole picture.
inline constexpr double MOST_INTERLACED_PIXELS = 8'000'000;

// For the first one. Whoever has one may take another at any level.
inline constexpr int LEVEL_FOR_PHOTO = 20;
constexpr bool mayHavePhoto(bool hasOne, int level) {
  return hasOne || level >= LEVEL_FOR_PHOTO;
}

enum class PhotoKind { NONE, PNG, JPEG };

// What these bytes are by their head alone, without decoding anything: none also for what is too large, or
// takes too long to draw.
PhotoKind kindOfPhoto(std::string_view bytes);

}  // namespace rules
