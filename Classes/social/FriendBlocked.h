#pragma once

#include "social/PlayerList.h"

// Whom the player has kept from asking for friendship.
class FriendBlocked : public PlayerList {
 public:
  bool init();
  void show(engine::Node* over) override;
  void lookAgain() override { getFriendBlockedList(); }

 private:
  void getFriendBlockedList();
  void onGetFriendBlockedListCompleted();
  engine::ListCell* rowOf(FriendInfo* player) override;
  void listed(int count) override;
};
