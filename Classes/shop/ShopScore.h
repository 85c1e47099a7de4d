#pragma once

#include "common/Popup.h"

class Shop;

// What a floor's reputation brings: how many guests come while the player is there and while they are away,
// and with how much more of it there are more of them.
class ShopScore : public Popup {
 public:
  bool init(const Shop* floor);
};
