#pragma once

#include "deco/ItemInfo.h"

// The fence that closes the floor to the street. It takes no tile.
class FenceInfo : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;
};
