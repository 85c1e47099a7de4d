/*
 * Lists the players that the player has blocked. Each show or lookAgain asks the server anew, and
 * the answer passes the manager's blockedFriends to PlayerList, for which rowOf and listed supply
 * rows and title.
 */
#include "social/FriendBlocked.h"

#include "Kelpmoor.h"
#include "common/Text.h"
#include "network/Request.h"
#include "social/FriendBlockedItemInfo.h"

bool FriendBlocked::init() {
  return read("ccb/social/friendBlocked.ccbi");
}

void FriendBlocked::show(engine::Node* over) {
  // The window opens before the answer is there.
  PlayerList::show(over);
  getFriendBlockedList();
}

void FriendBlocked::getFriendBlockedList() {
  askServer(m_kelpmoor->friendManager->blockFriendList(), this,
            &FriendBlocked::onGetFriendBlockedListCompleted, Wait::ASKING);
}

void FriendBlocked::onGetFriendBlockedListCompleted() {
  followPlayers(m_kelpmoor->friendManager->blockedFriends);
}

engine::ListCell* FriendBlocked::rowOf(FriendInfo* player) {
  return engine::create<FriendBlockedItemInfo>(this, player);
}

void FriendBlocked::listed(int count) {
  // 0 gives the general title, 1 the singular, and 3 fills the placeholder.
  label("labelTitle")
      ->setText(count < 1    ? tr("요스카켈프무어 친구차단", "Yoska Kelpmoor friend blocked")
                : count == 1 ? tr("차단된 친구가 1명 있습니다.", "There is one friend blocked.")
                             : tr("차단된 친구가 {}명 있습니다.", "There are {} friends blocked.", count));
}
