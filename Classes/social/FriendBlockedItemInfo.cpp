/*
 * Shows one blocked player as a row and lifts the block: a tap sends the unblock request, and its
 * completion callback tells the player and has the list drop the row.
 */
#include "social/FriendBlockedItemInfo.h"

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "network/Request.h"
#include "social/PlayerList.h"

bool FriendBlockedItemInfo::init(PlayerList* screen, FriendInfo* blocked) {
  m_screen = screen;
  m_blocked = blocked;
  return read("ccb/social/blockItem.ccbi", blocked, VisitFrom::BLOCKED,
              engine::Bindings().selector("unblockClicked", this, &FriendBlockedItemInfo::unblockClicked));
}

void FriendBlockedItemInfo::unblockClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!isTapped(sender, event)) return;
  askServer(m_kelpmoor->friendManager->unblockFriend(m_blocked->userId), this,
            &FriendBlockedItemInfo::onUnblockFriendCompleted);
}

void FriendBlockedItemInfo::onUnblockFriendCompleted() {
  tell(tr("친구 차단을 해제하였습니다.", "Unblock friend request successfully."));
  // The list is held weakly and may be gone by the time the answer comes.
  if (!m_screen) return;
  m_screen->friendsChanged();
  m_screen->remove(m_blocked);
}
