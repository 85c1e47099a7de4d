#pragma once

#include <string>

#include "engine/base/Object.h"

// Decorations that the player owns and has put away.
class StorageManager : public engine::Object {
 public:
  void Init();
  // What is stored, as the server keeps it; empty until the storage has been read.
  std::string storageInfoToXml2() const;
};
