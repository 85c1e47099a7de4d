/*
 * One row of the request list, which acts on its player through the server and reports back to the
 * list it stands in.
 */
#pragma once

#include "social/PlayerRow.h"

class FriendInfo;
class PlayerList;

// Somebody who has asked the player for friendship.
class FriendRequestItemInfo : public PlayerRow {
 public:
  bool init(PlayerList* screen, FriendInfo* asking);

 private:
  void acceptClicked(engine::Object* sender, engine::ButtonEvent event);
  void onAcceptFriendCompleted();
  void declineClicked(engine::Object* sender, engine::ButtonEvent event);

  // Weak, so it has to be checked before use in whatever runs after an answer.
  engine::Weak<PlayerList> m_screen;
  engine::Ref<FriendInfo> m_asking;
};
