#pragma once

#include "deco/ItemInfo.h"

// Cleans up what guests leave behind.
class Cleaner : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;
};
