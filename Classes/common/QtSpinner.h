#pragma once

#include "common/QtLayer.h"

// Shows that the game waits for the server; nothing under it can be touched. Kelpmoor::showSpinner opens it.
class QtSpinner : public QtLayer {
 public:
  bool init();
};
