#pragma once

#include "engine/node/Scene.h"

// What rises or shines from something on the floor, in the space of its picture.
struct ItemEffect {
  const char* layout;
  engine::Vec2 place;
  int z;

  // It is there or not, and follows when another picture shows.
  void show(engine::Weak<engine::Node>& node, engine::Node* on, bool visible) const;
};
