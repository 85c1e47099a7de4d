#pragma once

#include <vector>

#include "deco/ItemInfo.h"
#include "social/SocialCookingInfo.h"

// The stand where friends buy dishes.
class SocialOvenDeco : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  std::vector<engine::Ref<SocialCookingInfo>> cookings;  // the dish on the stand first
  int status = 0;                                        // 0 idle, 1 cooking, 3 on sale
};
