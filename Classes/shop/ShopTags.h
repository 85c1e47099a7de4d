#pragma once

// By these tags the world finds its own pieces on the map layer again, and these are their heights there.
inline constexpr int TAG_BACKGROUND = 3000;  // 16 pieces
inline constexpr int TAG_FENCE = 4000;       // along the left front edge, then along the right one
inline constexpr int TAG_FENCE_CORNER = 4032;
inline constexpr int TAG_FENCE_POST_RIGHT = 4033;
inline constexpr int TAG_FENCE_POST_LEFT = 4035;
inline constexpr int TAG_FENCE_END = 4037;
// The second floor's railing takes two more rows of tags: along the first floor's back edges.
inline constexpr int TAG_RAILING = 4000;
inline constexpr int TAG_RAILING_END = 4066;
inline constexpr int TAG_FLOOR = 5000;    // + 16 x + y
inline constexpr int TAG_ROOF = 5300;     // + 16 x + y, on the first floor's grid
inline constexpr int TAG_WALKWAY = 5600;  // likewise
inline constexpr int TAG_WALL = 6000;     // + the wall place
inline constexpr int TAG_WALL_LEFT_END = 6032;
inline constexpr int TAG_WALL_RIGHT_END = 6033;
inline constexpr int TAG_WALL_OPENING = 6034;
inline constexpr int TAG_OUTER_WALL = 6100;  // + its place
inline constexpr int TAG_OUTER_WALL_LEFT_END = 6132;
inline constexpr int TAG_OUTER_WALL_RIGHT_END = 6133;
inline constexpr int TAG_OUTER_DOOR = 6200;

inline constexpr int Z_BACKGROUND = 1;
inline constexpr int Z_FLOOR = 10;
inline constexpr int Z_WALL = 330;
inline constexpr int Z_FENCE = 719;
