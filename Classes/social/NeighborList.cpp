#include "social/NeighborList.h"

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "network/Request.h"

void NeighborList::showList(int which) {
  m_shown = which;
  if (!m_lists[which].empty()) return showPlayers(m_lists[which]);
  showPlayers({});
  node("labelNoList")->setVisible(false);
  askServer(ask(which), this, &NeighborList::onGetListCompleted);
}

// Without one list the player can still look at the others.
void NeighborList::onGetListCompleted(const Request& answered) {
  if (!answered.isGranted()) return tell(answered.message());
  m_lists[m_shown] = m_kelpmoor->friendManager->friendList;
  showPlayers(m_lists[m_shown]);
}
