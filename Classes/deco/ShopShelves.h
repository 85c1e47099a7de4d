#pragma once

#include <vector>

#include "deco/DecoWindow.h"

// What the decoration shop has on its tabs, for the floor that is shown.
std::vector<DecoTab> shopTabs();

// All things of a theme.
std::vector<DecoEntry> entriesOfTheme(int theme);
inline constexpr int EVENT_THEME = 17;  // never sold: events give them
