#pragma once

#include "common/Popup.h"

// The player goes from one friend to the next: it shows whose restaurant opens, while the server tells of it.
class FriendShopLoading : public Popup {
 public:
  // By the place on the friend map, over which it lies.
  bool init(int index);
  void backKeyClicked() override {}
  void process() override;

 private:
  void getFriendInfo(float seconds);

  int m_index = 0;
};
