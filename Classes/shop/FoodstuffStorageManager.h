#pragma once

#include "engine/base/Object.h"

// Side dishes and materials for decorating dishes.
class FoodstuffStorageManager : public engine::Object {
 public:
  void Init();
};
