#pragma once

#include <vector>

#include "foodTruck/TruckCookingInfo.h"
#include "shop/MapThing.h"
#include "user/Upgradable.h"

// The truck on the street, which cooks and sells dishes of its own. It is broken at level 0.
class FoodTruck : public MapThing, public Upgradable {
 public:
  FoodTruck() : MapThing(FrameOrder::TRUCK, TouchOrder::TRUCK) {}

  // How often the player has helped to sell.
  int getTouchCnt() const { return 0; }
  void drawUpgradeIcon() {}

  double boostEndTime = 0;  // server clock
  bool boosted = false;
  std::vector<engine::Ref<TruckCookingInfo>> cookings;  // the dish on the truck first
  int status = 0;                                       // 0 empty, 1 cooking, 3 on sale
};
