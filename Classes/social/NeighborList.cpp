#include "social/NeighborList.h"

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "rules/Results.h"

void NeighborList::showList(int which, Wait wait) {
  m_shown = which;
  if (!m_lists[which].empty()) return showPlayers(m_lists[which]);
  showPlayers({});
  node("labelNoList")->setVisible(false);
  askForList(wait);
}

void NeighborList::lookAgain() {
  forgetLists();
  askForList(Wait::UNNOTICED);
}

void NeighborList::askForList(Wait wait) {
  Request* request = ask(m_shown);
  m_asked.insert_or_assign(request, m_shown);
  askServer(request, this, &NeighborList::onGetListCompleted, wait);
}

// Without one list the player can still look at the others. One that only comes anew may as well stay as it
// is.
void NeighborList::onGetListCompleted(const Request& answered) {
  const int which = m_asked.extract(&answered).mapped();
  if (rules::endsTheGame(answered.result())) return answered.tellFailure();
  if (!answered.isGranted()) return cellCount(nullptr) == 0 ? tell(answered.message()) : void();
  m_lists[which] = m_kelpmoor->friendManager->friendList;
  if (which == m_shown) followPlayers(m_lists[which]);
}
