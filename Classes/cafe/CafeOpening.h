#pragma once

#include "common/Popup.h"

// Greets the player once the second floor has opened.
class CafeOpening : public Popup {
 public:
  bool init();
};
