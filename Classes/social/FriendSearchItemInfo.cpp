/*
 * A row for a player found by a search, with a button that sends a friendship request. What it
 * shows depends on whether the player is active and on how they stand to the visitor, and the
 * invite button is drawn again after each request.
 */
#include "social/FriendSearchItemInfo.h"

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "network/Request.h"
#include "social/PlayerList.h"

bool FriendSearchItemInfo::init(PlayerList* screen, FriendInfo* found) {
  constexpr int playing = 1;
  m_screen = screen;
  m_found = found;
  if (!read("ccb/social/searchItem.ccbi", found, VisitFrom::SEARCH,
            engine::Bindings().selector("inviteClicked", this, &FriendSearchItemInfo::inviteClicked)))
    return false;
  // Any status other than 1 counts as inactive: the row shows the inactive layer and offers no
  // visit.
  const bool isPlaying = found->status == playing;
  node("layerActive")->setVisible(isPlaying);
  node("layerInactive")->setVisible(!isPlaying);
  if (!isPlaying) node("layerVisit")->setVisible(false);
  drawInvite();
  return true;
}

// Nobody is asked twice.
void FriendSearchItemInfo::drawInvite() const {
  button("btnInvite")->setEnabled(!m_found->isFriend() && m_found->confirm != FriendInfo::WAS_ASKED);
}

void FriendSearchItemInfo::inviteClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!isTapped(sender, event)) return;
  askServer(m_kelpmoor->friendManager->requestFriend(m_found->userId), this,
            &FriendSearchItemInfo::onInviteFriendCompleted);
}

void FriendSearchItemInfo::onInviteFriendCompleted() {
  m_found->playerHasAsked();
  // The invite button is disabled for friends, so being one here means that this request has just
  // made them so, and the list has to know.
  if (m_found->isFriend() && m_screen) m_screen->friendsChanged();
  // Drawn after playerHasAsked, which changes what the button depends on.
  drawInvite();
  tell(tr("친구요청을 보냈습니다.", "Sent friend request successfully."));
}
