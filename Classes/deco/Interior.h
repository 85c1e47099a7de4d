#pragma once

#include "deco/DecoWindow.h"

// What stands on the floor that is shown, and how many of each. From here the player raises their grade.
class Interior : public DecoWindow {
 public:
  bool init();
};
