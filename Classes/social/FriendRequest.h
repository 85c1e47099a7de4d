#pragma once

#include "social/PlayerList.h"

// Who would like to be the player's friend.
class FriendRequest : public PlayerList {
 public:
  bool init();
  void show(engine::Node* over) override;
  void lookAgain() override { getFriendRequestList(); }

 private:
  void getFriendRequestList();
  void onGetFriendRequestListCompleted();
  engine::ListCell* rowOf(FriendInfo* player) override;
  void listed(int count) override;
  bool listsFriends() const override { return false; }
};
