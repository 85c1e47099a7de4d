#pragma once

#include "character/UpgradeCharacter.h"

// A chef's screen. Each level opens a recipe.
class UpgradeChef : public UpgradeCharacter {
 private:
  void drawSkills() override;
};
