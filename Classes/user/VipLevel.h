#pragma once

#include "common/Popup.h"

// Tells what the player's VIP level brings, and how many gift cards lead to the next one.
class VipLevel : public Popup {
 public:
  bool init();

 private:
  void confirmClicked() { closeClicked(); }
};

// The player has reached a new one. It is told in a quiet moment, or over the shop.
void announceVipLevel();
