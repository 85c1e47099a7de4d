#pragma once

// The bitmap fonts of the sheet "number.plist".
enum class NumberType : int {
  WHITE = 0,
  LARGE_WHITE = 1,
  YELLOW = 2,
  LARGE_BLUE = 3,
  GIANT = 4,
  LARGE_YELLOW = 5,
  LARGE_RED = 6,
  RED = 7,
  BROWN = 8,
  LARGE_BROWN = 9,
  GREEN = 10,
  LARGE_ORANGE = 11,
};

inline constexpr int NUMBER_STYLES = 12;
