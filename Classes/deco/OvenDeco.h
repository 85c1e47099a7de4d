#pragma once

#include <vector>

#include "character/chef/ChefInfo.h"
#include "cookbook/CookingInfo.h"
#include "deco/ItemInfo.h"

// A cooking station, with the chef who stands at it and what is being cooked.
class OvenDeco : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  // Makes the chef.
  void Init();
  Tile getChefPos() const;  // the tile where the chef stands
  // The chef's back is seen, and the oven in front.
  bool isChefAtFront() const { return direction == 1 || direction == 2; }
  void process() {}
  void block() override;
  void unblock() override;
  CookingInfo* getCookingInfo(int index) const;

  engine::Ref<ChefInfo> chef;
  std::vector<engine::Ref<CookingInfo>> cookings;  // the one that finishes first stands first
};
