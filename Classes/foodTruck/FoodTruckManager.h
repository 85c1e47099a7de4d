#pragma once

#include <vector>

#include "network/QtHttpClient.h"
#include "shop/CatalogueRecords.h"

// A level of the truck. The first one is its repair.
struct FoodTruckUpgradeInfo : UpgradeInfo {
  int item = 0;  // parts of each kind that it takes
};

// The food truck's levels and its parts.
class FoodTruckManager : public QtHttpClient {
 public:
  bool Init();
  // What the step from that level to the next takes and gives; none from the highest.
  const FoodTruckUpgradeInfo* getUpgradeInfo(int level) const;
  // The levels that are still to come take more parts of that kind than the player has.
  bool checkItemCnt(int kind) const;

  // One part, for viroru or a magic scroll.
  Request* buyFoodTruckItem(int kind, bool withScroll);

 private:
  std::vector<FoodTruckUpgradeInfo> m_levels;
};
