#pragma once

// By these tags the world finds its own pieces on the map layer again, and these are their heights there.
inline constexpr int TAG_BACKGROUND = 3000;  // 16 pieces
inline constexpr int TAG_FENCE = 4000;       // along the left front edge, then along the right one
inline constexpr int TAG_FENCE_CORNER = 4032;
inline constexpr int TAG_FENCE_POST_RIGHT = 4033;
inline constexpr int TAG_FENCE_POST_LEFT = 4035;
inline constexpr int TAG_FENCE_END = 4037;
inline constexpr int TAG_FLOOR = 5000;  // + 16 x + y
inline constexpr int TAG_WALL = 6000;   // + the wall place
inline constexpr int TAG_WALL_LEFT_END = 6032;
inline constexpr int TAG_WALL_RIGHT_END = 6033;

inline constexpr int Z_BACKGROUND = 1;
inline constexpr int Z_FLOOR = 10;
inline constexpr int Z_WALL = 330;
inline constexpr int Z_FENCE = 719;
