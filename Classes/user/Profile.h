#pragma once

#include "engine/base/Object.h"
#include "engine/node/Sprite.h"

// A photo in the root's cache; without an image while it is still on its way.
class Profile : public engine::Object {
 public:
  explicit Profile(int user) : userId(user) {}

  int userId;
  engine::Ref<engine::Sprite> image;
};
