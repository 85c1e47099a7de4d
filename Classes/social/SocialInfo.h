#pragma once

#include "common/Popup.h"
#include "social/FriendManager.h"

// What the player and a friend have done for each other in the last seven days.
class SocialInfo : public Popup {
 public:
  bool init(const FriendInfo& other);
  // As the server has told it last.
  void drawSocialGraph();

 private:
  void drawDays(const char* layer, const std::array<int, FriendManager::Graph::DAYS>& days) const;
  void infoClicked();
};
