#pragma once

#include "social/PlayerRow.h"

class FriendInfo;
class PlayerList;

// A player who was found, and can be asked for friendship.
class FriendSearchItemInfo : public PlayerRow {
 public:
  bool init(PlayerList* screen, FriendInfo* found);

 private:
  void inviteClicked(engine::Object* sender, engine::ButtonEvent event);
  void onInviteFriendCompleted();
  void drawInvite() const;

  engine::Weak<PlayerList> m_screen;
  engine::Ref<FriendInfo> m_found;
};
