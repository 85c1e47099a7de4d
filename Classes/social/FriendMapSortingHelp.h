#pragma once

#include "common/Popup.h"

// What the orders of the friend map mean.
class FriendMapSortingHelp : public Popup {
 public:
  bool init() { return read("ccb/social/sortingInfo.ccbi"); }
};
