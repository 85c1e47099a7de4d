#pragma once

#include <string>

#include "engine/base/Object.h"

// Cooked dishes in the food storage.
class FoodStorageManager : public engine::Object {
 public:
  void Init();
  // That floor's dishes; empty when there are none.
  std::string foodStorageInfoToXml2(int floor) const;
};
