#pragma once

#include <cstdint>
#include <initializer_list>

namespace server {

// A number below `range` that follows from what it is about: whoever asks the same again gets the same
// answer.
inline std::int64_t chance(std::int64_t range, std::initializer_list<std::int64_t> about) {
  std::uint64_t mixed = 0;
  for (const std::int64_t one : about) {
    mixed = (mixed ^ static_cast<std::uint64_t>(one)) * 0x9E3779B97F4A7C15U;
    mixed ^= mixed >> 29;
  }
  return static_cast<std::int64_t>(mixed % static_cast<std::uint64_t>(range));
}

}  // namespace server
