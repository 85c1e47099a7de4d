#pragma once

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>
#include <string_view>

#include "engine/base/Geometry.h"
#include "engine/node/LayoutPlan.h"

// How the values of a layout file are written. Each `read` answers whether the whole word is such a value.
namespace engine::layout {

// One of several words, and what it stands for.
template <class T>
struct Named {
  std::string_view word;
  T value;
};

template <class T, std::size_t Count>
bool read(std::string_view word, const Named<T> (&choices)[Count], T& value) {
  const auto* found = std::ranges::find(choices, word, &Named<T>::word);
  if (found == std::end(choices)) return false;
  value = found->value;
  return true;
}

template <class Number>
requires std::is_arithmetic_v<Number>
bool read(std::string_view word, Number& value) {
  const char* end = word.data() + word.size();
  const auto result = std::from_chars(word.data(), end, value);
  if (result.ec != std::errc() || result.ptr != end) return false;
  if constexpr (std::is_floating_point_v<Number>) return std::isfinite(value);
  return true;
}

inline bool readPair(std::string_view word, char between, float& first, float& second) {
  const std::size_t middle = word.find(between);
  return middle != std::string_view::npos && read(word.substr(0, middle), first) &&
         read(word.substr(middle + 1), second);
}

inline bool read(std::string_view word, Vec2& value) {
  return readPair(word, ',', value.x, value.y);
}

// One number for both directions, or one for each.
inline bool readOneOrTwo(std::string_view word, Vec2& value) {
  if (read(word, value)) return true;
  if (!read(word, value.x)) return false;
  value.y = value.x;
  return true;
}

inline bool read(std::string_view word, Size& value) {
  return readPair(word, 'x', value.width, value.height) && value.width >= 0 && value.height >= 0;
}

// A value, or a value and how far it spreads to both sides.
inline bool read(std::string_view word, Spread& value) {
  return readPair(word, ',', value.value, value.spread) || read(word, value.value);
}

// #rrggbb, or #rrggbbaa.
inline bool read(std::string_view word, ColorAlpha& value) {
  if (!word.starts_with('#') || (word.size() != 7 && word.size() != 9)) return false;
  unsigned bits = 0;
  const char* end = word.data() + word.size();
  const auto result = std::from_chars(word.data() + 1, end, bits, 16);
  if (result.ec != std::errc() || result.ptr != end) return false;
  if (word.size() == 7) bits = bits << 8 | 0xFF;
  const auto byte = [bits](int shift) { return static_cast<std::uint8_t>(bits >> shift); };
  value = {{byte(24), byte(16), byte(8)}, byte(0)};
  return true;
}

inline bool readPicture(std::string_view word, std::string& value) {
  value = word;
  return word.ends_with(".png");
}

template <class T>
bool read(std::string_view word, std::optional<T>& value) {
  return read(word, value.emplace());
}

// Gives a node one `key=value`. Throws the reason as a std::string when the kind has no such key or the value
// is none.
void setAttribute(NodePlan& node, std::string_view key, std::string_view value);

std::string_view nameOf(NodePlan::Kind kind);
bool readKind(std::string_view word, NodePlan::Kind& kind);

}  // namespace engine::layout
