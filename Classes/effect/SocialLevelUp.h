#pragma once

#include "common/Popup.h"

// Tells the player that there is room for more friends, and leads to where it can be bought.
class SocialLevelUp : public Popup {
 public:
  // Every fourth, up to 56.
  static bool comesWith(int socialLevel) { return socialLevel <= 56 && socialLevel % 4 == 0; }
  bool init();

 private:
  void goClicked();
};
