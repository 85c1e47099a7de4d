/*
 * Lists the players who have asked for friendship and keeps the player's counter of such requests
 * in step with the list. Opening the popup, looking again and a counter that differs from the rows
 * all lead to getFriendRequestList, whose answer fills the list.
 */
#include "social/FriendRequest.h"

#include "Kelpmoor.h"
#include "common/Text.h"
#include "network/Request.h"
#include "social/FriendMap.h"
#include "social/FriendRequestItemInfo.h"
#include "user/UserInfo.h"

bool FriendRequest::init() {
  return read("ccb/social/friendRequest.ccbi");
}

void FriendRequest::show(engine::Node* over) {
  PlayerList::show(over);
  getFriendRequestList();
}

// Others may have asked meanwhile.
void FriendRequest::offersChanged() {
  // Only a difference costs a request: with 2 rows and a counter of 3 the list is fetched again,
  // with 2 and 2 nothing is sent.
  if (player().newCnt.friendRequest != cellCount(nullptr)) getFriendRequestList(Wait::UNNOTICED);
}

void FriendRequest::getFriendRequestList(Wait wait) {
  askServer(m_kelpmoor->friendManager->requestFriendList(), this,
            &FriendRequest::onGetFriendRequestListCompleted, wait);
}

void FriendRequest::onGetFriendRequestListCompleted() {
  followPlayers(m_kelpmoor->friendManager->friendRequests);
}

engine::ListCell* FriendRequest::rowOf(FriendInfo* player) {
  return engine::create<FriendRequestItemInfo>(this, player);
}

void FriendRequest::listed(int count) {
  // The counter is set first, before an open friend map draws its count again.
  player().newCnt.friendRequest = count;
  if (const auto* map = openedPopup<FriendMap>()) map->drawFriendCnt();
  // English needs a form of its own for exactly 1; Korean uses one text from 1 upwards.
  label("labelTitle")
      ->setText(count < 1 ? tr("요스카켈프무어 친구요청", "Yoska Kelpmoor friend requests")
                          : tr("{}명의 친구요청이 있습니다.",
                               count == 1 ? "There is {} friend request available."
                                          : "There are {} friend requests available.",
                               count));
}
