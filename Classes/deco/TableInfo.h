#pragma once

#include "deco/ItemInfo.h"

// A table at which guests eat.
class TableInfo : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  bool isServed = false;  // a server is on the way to it
};
