#pragma once

#include <map>

#include "social/PlayerList.h"

class Request;

// Base of the screens with several lists of players, of which one is shown. Each is asked for when it is
// looked at first, and again as long as nobody is on it.
class NeighborList : public PlayerList {
 protected:
  void showList(int which);
  int shownList() const { return m_shown; }
  virtual Request* ask(int which) = 0;

 private:
  void onGetListCompleted(const Request& answered);

  std::map<int, FriendManager::Friends> m_lists;
  int m_shown = 0;
};
