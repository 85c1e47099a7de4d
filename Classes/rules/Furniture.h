#pragma once

// What stands on the floors and hangs on their walls.
namespace rules {

// Each piece has a grade, from 0. The player sees it as a star more.
inline constexpr int BEST_FURNITURE = 6;

}  // namespace rules
