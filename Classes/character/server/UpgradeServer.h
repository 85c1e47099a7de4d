#pragma once

#include "character/UpgradeCharacter.h"

// A waiter's screen. With each level more guests leave a tip, until all of them do; the last one makes the
// waiter faster.
class UpgradeServer : public UpgradeCharacter {
 private:
  void drawSkills() override;
};
