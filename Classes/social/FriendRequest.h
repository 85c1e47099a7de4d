/*
 * A popup list of friendship requests that fetches itself anew when it is shown, looked at again
 * or out of step with the player's counter.
 */
#pragma once

#include "common/IShowsOffers.h"
#include "network/Request.h"
#include "social/PlayerList.h"

// Who would like to be the player's friend.
class FriendRequest : public PlayerList, public IShowsOffers {
 public:
  bool init();
  void show(engine::Node* over) override;
  void lookAgain() override { getFriendRequestList(); }
  void offersChanged() override;

 private:
  // Only offersChanged passes another way of waiting, as the player did nothing to start that
  // request.
  void getFriendRequestList(Wait wait = Wait::ASKING);
  void onGetFriendRequestListCompleted();
  engine::ListCell* rowOf(FriendInfo* player) override;
  void listed(int count) override;
  bool listsFriends() const override { return false; }
};
