#pragma once

#include "engine/base/Object.h"

// Decorations that the player owns and has put away.
class StorageManager : public engine::Object {
 public:
  void Init();
};
