#pragma once

#include "character/UpgradeCharacter.h"

// A cashier's screen. With each level the guests pay faster, and friends leave larger tips on the first
// floor.
class UpgradeCashier : public UpgradeCharacter {
 private:
  void drawSkills() override;
};
