#pragma once

#include "social/PlayerList.h"

// Finds players by their name or the number of their restaurant.
class FriendSearch : public PlayerList {
 public:
  bool init();
  void show(engine::Node* over) override;
  void lookAgain() override;

 private:
  engine::ListCell* rowOf(FriendInfo* player) override;
  void searchClicked();
  void onFriendSearchCompleted();
  void onFoundAgain();

  std::string m_searched;
  std::string m_found;  // what those in sight were found by
};
