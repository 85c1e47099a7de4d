#pragma once

#include "common/Popup.h"

// How the social graph is read.
class SocialInfoHelp : public Popup {
 public:
  bool init() { return read("ccb/social/socialInfoHelp.ccbi"); }
};
