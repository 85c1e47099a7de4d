#pragma once

#include "user/UpgradeComplete.h"

class FoodTruck;

// Has the broken truck repaired. Then it cooks its first two dishes.
class FoodTruckRepair : public UpgradeComplete {
 public:
  bool init(FoodTruck* truck);

 private:
  void drawUpgrade() override;
  void goldClicked() override;
};
