#pragma once

#include "engine/base/Geometry.h"

namespace engine {
class Node;
}

// What of the map the player sees between the bars at the edges of the screen.

// Whether that point of the screen is free.
bool isInFreeView(engine::Vec2 screen);
// The map moves no further than it takes for what lies there to be free.
void bringIntoFreeView(engine::Node& map, engine::Vec2 screen);
// The map moves, as far as it goes, until what lies there is in the middle.
void bringToMiddle(engine::Node& map, engine::Vec2 screen);
