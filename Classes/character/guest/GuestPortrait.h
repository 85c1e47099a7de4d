#pragma once

#include "character/guest/GuestInfo.h"

// A guest as a window shows them, looking at the player.
class GuestPortrait : public GuestInfo {
 public:
  explicit GuestPortrait(const GuestInfo& who);

  void pose(std::string_view animation, bool withBag = false);
  void setMood(bool isAngry);
};
