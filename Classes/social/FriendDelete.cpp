/*
 * Asks for confirmation before a friendship ends or a request is declined. Both cases send the
 * same refusal to the server and differ just in the description; the tick box adds a block to it.
 * The popup closes at once, while the caller's callback waits for the request to complete.
 */
#include "social/FriendDelete.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "network/Request.h"
#include "social/FriendManager.h"

bool FriendDelete::init(FriendInfo* other, What what, engine::Callback<FriendInfo*> parted) {
  m_other = other;
  m_parted = parted;
  if (!read("ccb/social/friend_delete.ccbi",
            engine::Bindings()
                .selector("checkClicked", this, &FriendDelete::checkClicked)
                .selector("confirmClicked", this, &FriendDelete::confirmClicked)))
    return false;
  const std::string& name = other->nickName;
  label("labelDesc")
      ->setText(what == FRIENDSHIP
                    ? tr("{}님을 친구 목록에서 삭제합니다.", "Delete {} from the friend list.", name)
                    : tr("{}님의 친구 신청을 거절합니다.", "Decline the friend request from {}.", name));
  label("labelDesc2")->setText(tr("{}님의 친구 신청을 차단합니다.", "Block a friend request from {}.", name));
  return true;
}

void FriendDelete::checkClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // m_block starts false, so confirming without a tick sends no block.
  m_block = !m_block;
  node("sprCheck")->setVisible(m_block);
}

void FriendDelete::confirmClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askServer(m_kelpmoor->friendManager->acceptFriend(*m_other, false, m_block), this,
            &FriendDelete::onDeleteFriendCompleted);
  close();
}

void FriendDelete::onDeleteFriendCompleted() {
  m_parted(m_other);
}
