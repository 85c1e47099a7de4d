/*
 * A row for one friendship request, with buttons to accept or decline it. Accepting asks the
 * server at once and takes the row away when that is done; declining opens FriendDelete, which
 * gets the list's own remove as its callback.
 */
#include "social/FriendRequestItemInfo.h"

#include "Kelpmoor.h"
#include "engine/Host.h"
#include "engine/input/Input.h"
#include "network/Request.h"
#include "social/FriendDelete.h"
#include "social/PlayerList.h"

bool FriendRequestItemInfo::init(PlayerList* screen, FriendInfo* asking) {
  m_screen = screen;
  m_asking = asking;
  return read("ccb/social/requestItem.ccbi", asking, VisitFrom::REQUESTS,
              engine::Bindings()
                  .selector("acceptClicked", this, &FriendRequestItemInfo::acceptClicked)
                  .selector("declineClicked", this, &FriendRequestItemInfo::declineClicked));
}

void FriendRequestItemInfo::acceptClicked(engine::Object* sender, engine::ButtonEvent event) {
  // Filters the button's events, so that only a finished tap sends something.
  if (!isTapped(sender, event)) return;
  askServer(m_kelpmoor->friendManager->acceptFriend(*m_asking, true, false), this,
            &FriendRequestItemInfo::onAcceptFriendCompleted);
}

void FriendRequestItemInfo::onAcceptFriendCompleted() {
  // The answer may come after the list was closed; then there is nothing left to update.
  if (!m_screen) return;
  m_screen->friendsChanged();
  m_screen->remove(m_asking);
  // Whoever accepts them all taps quickly, and a friend too many can be parted with.
  engine::host().input().tapsGoOnIn(m_screen);
}

void FriendRequestItemInfo::declineClicked(engine::Object* sender, engine::ButtonEvent event) {
  // The list is needed here already, because the callback given to FriendDelete is bound to it and
  // not to this row.
  if (!isTapped(sender, event) || !m_screen) return;
  openPopup<FriendDelete>(m_asking, FriendDelete::REQUEST,
                          engine::Callback<FriendInfo*>(m_screen.get(), &PlayerList::remove));
}
