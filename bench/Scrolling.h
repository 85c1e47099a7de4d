#pragma once

#include "engine/input/ListView.h"
#include "engine/node/Layout.h"

// Of a finger that crosses the screen in an eighth of a second, a frame.
inline constexpr float SPEED = 400;

// The list in a screen's "layerList".
inline engine::ListView& listOf(const engine::Node& screen) {
  const engine::Node* place = nullptr;
  for (const auto& child : screen.children())
    if (!place) place = engine::namedNode(child, "layerList");
  return dynamic_cast<engine::ListView&>(*place->children().front());
}
