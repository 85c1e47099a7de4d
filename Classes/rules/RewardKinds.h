#pragma once

#include <algorithm>
#include <iterator>

// Decoration as a present or a reward: records number its kinds.
namespace rules {

// The group and category of each in the decoration shop, as two digits.
inline constexpr int REWARD_DECORATIONS[] = {0, 10, 11, 12, 13, 14, 15, 16, 21, 22, 23, 24, 25, 6, 7};

// Any other code means a food table.
constexpr int decorationOf(int code) {
  return code >= 0 && code < std::ssize(REWARD_DECORATIONS) ? REWARD_DECORATIONS[code] : 0;
}
constexpr int codeOf(int decoration) {
  return static_cast<int>(std::ranges::find(REWARD_DECORATIONS, decoration) - REWARD_DECORATIONS);
}

}  // namespace rules
