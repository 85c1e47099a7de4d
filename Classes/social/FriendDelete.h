#pragma once

#include "common/Popup.h"

class FriendInfo;

// Asks whether the player really parts with somebody, who then can be kept from asking again.
class FriendDelete : public Popup {
 public:
  enum What { FRIENDSHIP, REQUEST };
  // Hears of it when the server agrees.
  bool init(FriendInfo* other, What what, engine::Callback<FriendInfo*> parted);

 private:
  void checkClicked();
  void confirmClicked();
  void onDeleteFriendCompleted();

  engine::Ref<FriendInfo> m_other;
  engine::Callback<FriendInfo*> m_parted;
  bool m_block = false;
};
