#pragma once

#include "common/Popup.h"
#include "rules/Goods.h"

// --- Where other screens send the player to buy something ---

void decoShopClicked();
void eventShopClicked();
// What the player is short of. What isn't for sale there can only be earned.
bool isForSale(rules::Good good);
void showForSale(rules::Good good);
// The shelf where room for more friends is sold.
void showRoomForFriends();

// The window of the storage, once it can be opened.
class Storage : public Popup {
 public:
  using QtLayer::init;
};
inline void storageClicked() {}
