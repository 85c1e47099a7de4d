/*
 * Opens the club page that fits the restaurant on screen, and closes club pages along with what
 * lies over them. A visit leads to the friend's club, and at home it is the player's club or the
 * search for one.
 */
#include "franchise/OpenClub.h"

#include <vector>

#include "Kelpmoor.h"
#include "common/QtPopup.h"
#include "franchise/FrClub.h"
#include "franchise/FrHome.h"
#include "franchise/FrSearch.h"
#include "franchise/FrWar.h"
#include "franchise/FrWarStart.h"
#include "social/FriendManager.h"
#include "user/UserManager.h"

void openClub() {
  if (m_kelpmoor->m_bVisiting) {
    openPopup<FrClub>(m_kelpmoor->friendManager->friendInfo->frId);
  } else if (m_kelpmoor->userManager->frInfo->frId != 0) {
    openPopup<FrHome>();
  } else {
    openPopup<FrSearch>();
  }
}

void closeClub() {
  Popup* const pages[] = {openedPopup<FrHome>(), openedPopup<FrWar>(), openedPopup<FrWarStart>()};
  for (Popup* page : pages) {
    if (!page) continue;
    // What lies on top goes before the page under it.
    closePagesOver(page);
    page->close();
  }
}

void closePagesOver(const Popup* page) {
  // A copy of weak references, since closing a popup can change the open ones during the loop. If
  // the page isn't among them, the loop runs to the end and closes all but the QtPopups.
  std::vector<engine::Weak<Popup>> open = openPopups();
  for (; !open.empty() && open.back() != page; open.pop_back())
    if (open.back() && !dynamic_cast<QtPopup*>(open.back().get())) open.back()->close();
}
