#pragma once

#include <map>

#include "network/Request.h"
#include "social/PlayerList.h"

// Base of the screens with several lists of players, of which one is shown. Each is asked for when it is
// looked at first, and again as long as nobody is on it.
class NeighborList : public PlayerList {
 public:
  void lookAgain() override;

 protected:
  void showList(int which, Wait wait = Wait::SPINNER);
  int shownList() const { return m_shown; }
  // What was listed isn't true any more.
  void forgetLists() { m_lists.clear(); }
  virtual Request* ask(int which) = 0;

 private:
  void askForList(Wait wait);
  void onGetListCompleted(const Request& answered);

  std::map<int, FriendManager::Friends> m_lists;
  std::map<const Request*, int> m_asked;  // for which list; others may be looked at meanwhile
  int m_shown = 0;
};
