#pragma once

#include "user/UpgradeComplete.h"

class FranchiseShop;

// Sells the clubhouse's repair, and while it goes on the rest of its time.
class ShopUpgrade : public UpgradeComplete {
 public:
  bool init(FranchiseShop* house);

 protected:
  void drawUpgrade() override;
  void goldClicked() override;
};
