#pragma once

#include "common/Popup.h"

// Tells the player that there is room for more friends, and leads to where it can be bought.
class SocialLevelUp : public Popup {
 public:
  bool init();

 private:
  void goClicked();
};
