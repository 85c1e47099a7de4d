#pragma once

#include "engine/base/Object.h"

// Cooked dishes in the food storage.
class FoodStorageManager : public engine::Object {
 public:
  void Init();
};
