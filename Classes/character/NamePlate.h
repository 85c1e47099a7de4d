#pragma once

#include <string>

#include "engine/base/Geometry.h"

namespace engine {
class Node;
}

// In a friend's restaurant a tap tells who that is: writes the name into the plate's label, and draws a star
// for each level around that point.
void drawNamePlate(engine::Node* plate, const std::string& name, int stars, engine::Vec2 middle);
