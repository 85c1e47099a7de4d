#pragma once

// A restaurant keeps the light in which the game opened. All that comes later has the same: the boat, the
// whales, the tune, and what a friend's restaurant shows.
bool isDark();
