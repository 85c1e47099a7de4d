#pragma once

#include "engine/base/Geometry.h"

namespace engine {

class Node;

// How far beside a picture a finger may come down and still mean it, in design units.
inline constexpr int NEAR_PICTURE = 6;

// Whether the player sees something of the node there, or right beside it. That looks at the picture itself,
// with all that stands in the node, and costs as much as drawing these few pixels.
bool isPaintedAt(const Node& node, Vec2 screen, int near = NEAR_PICTURE);

}  // namespace engine
