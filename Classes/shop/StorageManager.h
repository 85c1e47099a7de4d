#pragma once

#include <array>
#include <map>
#include <string>

#include "deco/ItemInfo.h"
#include "engine/base/Object.h"

// Decorations that the player owns and has put away.
class StorageManager : public engine::Object {
 public:
  void Init();
  // What is stored, as the server keeps it; empty until the storage has been read.
  std::string storageInfoToXml2() const;
  // The highest grade of that item in the storage; -1 when there is none of it.
  int getMaxGrade(DecoKind kind, int id) const;
};
