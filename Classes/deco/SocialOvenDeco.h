#pragma once

#include "deco/ItemInfo.h"

// The stand where friends buy dishes.
class SocialOvenDeco : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  void Init() {}
};
