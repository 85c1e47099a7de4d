#pragma once

#include "user/UpgradeComplete.h"

class FoodTruck;

// Sells the truck's next level for gold and parts: it cooks two more dishes, and its customers wait less.
class FoodTruckUpgrade : public UpgradeComplete {
 public:
  bool init(FoodTruck* truck);

 private:
  void drawUpgrade() override;
  void drawNews(int level) const;
  void drawPartsInfo();
  int partsNeeded() const;
  void goldClicked() override;
  void infoClicked();
  void buyPartsClicked();
};
