#pragma once

#include "common/Popup.h"
#include "rules/Goods.h"

// Where the player can buy what they are short of. The collection shop hasn't opened yet, so nothing is for sale.
inline bool isForSale(rules::Good /*good*/) {
  return false;
}
inline void showForSale(rules::Good /*good*/) {}

// The windows of the decoration shop and the storage, once they can be opened.
class DecoShop : public Popup {
 public:
  using QtLayer::init;
};
class Storage : public Popup {
 public:
  using QtLayer::init;
};
// The decoration shop's page where room for more friends is sold.
inline void showRoomForFriends() {}
inline void decoShopClicked() {}
inline void storageClicked() {}
inline void eventShopClicked() {}
