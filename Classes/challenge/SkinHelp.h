#pragma once

#include "common/Popup.h"

// The player has won the season's skin: what it looks like, and how it is put on.
class SkinHelp : public Popup {
 public:
  bool init();
};
