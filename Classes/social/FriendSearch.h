#pragma once

#include "social/PlayerList.h"

class Request;

// Finds players by their name or the number of their restaurant.
class FriendSearch : public PlayerList {
 public:
  bool init();
  void show(engine::Node* over) override;

 private:
  engine::ListCell* rowOf(FriendInfo* player) override;
  void searchClicked();
  void onFriendSearchCompleted(const Request& answered);

  std::string m_searched;
};
