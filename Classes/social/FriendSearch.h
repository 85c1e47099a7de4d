#pragma once

#include "social/PlayerList.h"

// Finds players by their name or the number of their restaurant.
class FriendSearch : public PlayerList {
 public:
  bool init();
  void show(engine::Node* over) override;

 private:
  engine::ListCell* rowOf(FriendInfo* player) override;
  void searchClicked();
  void onFriendSearchCompleted();

  std::string m_searched;
};
