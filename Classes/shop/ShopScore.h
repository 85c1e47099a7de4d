#pragma once

#include <tuple>

#include "common/Popup.h"

class Shop;

// What a floor's reputation brings: how many guests come while the player is there and while they are away,
// and with how much more of it there are more of them.
class ShopScore : public Popup {
 public:
  bool init(Shop* floor);
  void process() override;

 private:
  void drawGuests(int online, int missing) const;

  engine::Weak<Shop> m_floor;
  std::tuple<int, int, int> m_drawn{-1, 0, 0};  // the reputation, and the guests and chairs that follow
};
