#pragma once

#include <array>

#include "engine/base/Geometry.h"

// Where the player was last in a window of a floor's things: the tab, on each tab the shelf, and on each
// shelf how far the list had moved. The floor keeps one for each window, for as long as it is open.
struct DecoPlace {
  struct Tab {
    int shelf = 0;
    std::array<engine::Vec2, 16> offsets{};
  };
  int tab = 0;
  std::array<Tab, 8> tabs{};
};
