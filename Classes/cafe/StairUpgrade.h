#pragma once

#include "user/UpgradeComplete.h"

// Sells the repair of the stair, and while it goes on the rest of its time.
class StairUpgrade : public UpgradeComplete {
 public:
  bool init(Upgradable* stair) { return read("ccb/cafe/stair_upgrade.ccbi", stair); }

 protected:
  void drawUpgrade() override;
  void goldClicked() override;
};
