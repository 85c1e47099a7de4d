#pragma once

#include <string>

#include "engine/base/Object.h"

// Side dishes and materials for decorating dishes.
class FoodstuffStorageManager : public engine::Object {
 public:
  void Init();
  // What is stored, as the server keeps it; empty until the storage has been read.
  std::string storageInfoToXml2() const;
};
