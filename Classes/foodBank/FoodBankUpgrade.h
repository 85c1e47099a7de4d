#pragma once

#include "user/UpgradeComplete.h"

class FoodBank;

// Sells the food bank's repair, and while it goes on the rest of its time.
class FoodBankUpgrade : public UpgradeComplete {
 public:
  bool init(FoodBank* bank);

 protected:
  void drawUpgrade() override;
  void goldClicked() override;

 private:
  void infoClicked();
};
