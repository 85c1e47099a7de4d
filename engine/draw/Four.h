#pragma once

#include <bit>
#include <cstdint>
#include <cstring>

#include "engine/base/Geometry.h"

namespace engine {

// Arithmetic on four pixels at once, written in the compiler's own vectors: it becomes SSE2 or NEON where
// there is one and plain code elsewhere, with the same result to the bit.
//
// A pixel's channels are handled two by two, each in 16 bits: red and blue, then green and alpha. So nothing
// has to be packed or unpacked.
using Four = std::uint32_t __attribute__((vector_size(16)));
using Halves = std::uint16_t __attribute__((vector_size(16)));
using Floats = float __attribute__((vector_size(16)));
using Ints = std::int32_t __attribute__((vector_size(16)));

inline Four load(const std::uint32_t* from) {
  Four result;
  std::memcpy(&result, from, sizeof(result));
  return result;
}

inline void store(std::uint32_t* to, Four pixels) {
  std::memcpy(to, &pixels, sizeof(pixels));
}

inline Halves redBlue(Four pixels) {
  return std::bit_cast<Halves>(pixels & 0x00ff00ff);
}
inline Halves greenAlpha(Four pixels) {
  return std::bit_cast<Halves>(pixels) >> 8;
}
// Both operands hold their results in the upper byte of each half.
inline Four joined(Halves redBlue, Halves greenAlpha) {
  return std::bit_cast<Four>(redBlue >> 8) | (std::bit_cast<Four>(greenAlpha) & 0xff00ff00);
}

// A product of two bytes, divided by 255 and rounded, in the upper byte.
inline Halves rounded(Halves product) {
  product += 128;
  return product + (product >> 8);
}

inline std::uint32_t premultiplied(ColorAlpha color) {
  const auto faded = [&](unsigned channel) { return (channel * color.alpha + 127) / 255; };
  return faded(color.color.r) | faded(color.color.g) << 8 | faded(color.color.b) << 16 |
         static_cast<std::uint32_t>(color.alpha) << 24;
}

// What a picture's colours are multiplied by.
struct Tint {
  Four factor;
  bool changes;  // false: everything stays as it is

  explicit Tint(std::uint32_t premultiplied = 0xffffffff)
      : factor(Four{} + premultiplied), changes(premultiplied != 0xffffffff) {}

  Four apply(Four pixels) const {
    return joined(rounded(redBlue(pixels) * redBlue(factor)),
                  rounded(greenAlpha(pixels) * greenAlpha(factor)));
  }
};

inline Four over(Four upper, Four lower) {
  const Four through = 255 - (upper >> 24);
  const auto factor = std::bit_cast<Halves>(through | through << 16);
  return upper + joined(rounded(redBlue(lower) * factor), rounded(greenAlpha(lower) * factor));
}

// The weight of `b` is 0 to 256 of 256, the same number in both halves of each pixel.
inline Four mix(Four a, Four b, Four weight) {
  const auto ofB = std::bit_cast<Halves>(weight);
  const Halves ofA = 256 - ofB;
  return joined(redBlue(a) * ofA + redBlue(b) * ofB + 128, greenAlpha(a) * ofA + greenAlpha(b) * ofB + 128);
}

// Has a row of pixels brought from memory, which takes longer than drawing it. They needn't exist.
inline void fetch(const std::uint32_t* from, int count) {
  constexpr int line = 16;
  for (int i = 0; i < count; i += line) __builtin_prefetch(from + i);
}

// Lays a row of pixels over another.
inline void blendFour(std::uint32_t* to, const std::uint32_t* from, const Tint& tint) {
  std::uint64_t pairs[2];
  std::memcpy(pairs, from, sizeof(pairs));
  if ((pairs[0] | pairs[1]) == 0) return;  // the empty rim of a sprite
  constexpr std::uint64_t opaque = 0xff000000ff000000;
  if (tint.changes) {
    store(to, over(tint.apply(load(from)), load(to)));
  } else if ((pairs[0] & pairs[1] & opaque) == opaque) {
    std::memcpy(to, pairs, sizeof(pairs));
  } else {
    store(to, over(load(from), load(to)));
  }
}

inline void blendRow(std::uint32_t* to, const std::uint32_t* from, int count, const Tint& tint) {
  for (; count >= 4; count -= 4, to += 4, from += 4) blendFour(to, from, tint);
  if (count <= 0) return;
  std::uint32_t lower[4]{};
  std::uint32_t upper[4]{};
  std::memcpy(lower, to, count * sizeof(*to));
  std::memcpy(upper, from, count * sizeof(*from));
  blendFour(lower, upper, tint);
  std::memcpy(to, lower, count * sizeof(*to));
}

}  // namespace engine
