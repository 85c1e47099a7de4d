#pragma once

#include "engine/base/Geometry.h"

namespace engine {
class EditBox;
class Node;
}  // namespace engine

// The line to type in that the game's screens share: black text over a field that the layout draws. `left` is
// the middle of its left edge, `limit` counts characters.
engine::EditBox* addEditField(engine::Node* layout, engine::Vec2 left, engine::Size size, int limit);
