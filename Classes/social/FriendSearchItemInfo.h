#pragma once

#include "social/PlayerRow.h"

class FriendInfo;
class Request;

// A player who was found, and can be asked for friendship.
class FriendSearchItemInfo : public PlayerRow {
 public:
  bool init(FriendInfo* found);

 private:
  void inviteClicked(engine::Object* sender, engine::ButtonEvent event);
  void onInviteFriendCompleted(const Request& answered);
  void drawInvite() const;

  engine::Ref<FriendInfo> m_found;
};
