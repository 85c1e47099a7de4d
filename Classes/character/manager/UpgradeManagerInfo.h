#pragma once

#include "character/UpgradeCharacter.h"

// The screen of the cafe's manager. With each level guests leave a larger tip; a button leads to the
// manager's skill.
class UpgradeManagerInfo : public UpgradeCharacter {
 public:
  bool init(CharacterInfo* manager);

 private:
  void drawSkills() override;
  void skillClicked();
};
