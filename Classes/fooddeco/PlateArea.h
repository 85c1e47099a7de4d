#pragma once

#include "engine/base/Geometry.h"

// Where side dishes can lie: 650 wide, from 70 below a large plate's edge to 530 above it. Places are seen
// from the middle of that edge.
//
// Moves the middle of a picture, turned by so many degrees, until all of the picture lies there.
engine::Vec2 checkBoundary(engine::Vec2 middle, engine::Size picture, int rotation);
