#pragma once

#include "deco/ItemInfo.h"

// The stand where takeout guests are served.
class TogoTable : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;
};
