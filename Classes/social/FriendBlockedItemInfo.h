#pragma once

#include "social/PlayerRow.h"

class PlayerList;
class FriendInfo;

// Somebody whom the player has blocked, and may forgive.
class FriendBlockedItemInfo : public PlayerRow {
 public:
  bool init(PlayerList* screen, FriendInfo* blocked);

 private:
  void unblockClicked(engine::Object* sender, engine::ButtonEvent event);
  void onUnblockFriendCompleted();

  engine::Weak<PlayerList> m_screen;
  engine::Ref<FriendInfo> m_blocked;
};
