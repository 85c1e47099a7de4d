#pragma once

#include <string_view>

// Players' photos come from outside, and a small file can unfold into gigabytes.
namespace rules {

// As many pixels as phones make.
inline constexpr double MOST_PHOTO_PIXELS = 50'000'000;

enum class PhotoKind { NONE, PNG, JPEG };

// What these bytes are by their head alone, without decoding anything: none also for what is too large, or
// takes too long to draw.
PhotoKind kindOfPhoto(std::string_view bytes);

}  // namespace rules
