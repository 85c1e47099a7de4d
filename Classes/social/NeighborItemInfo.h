#pragma once

#include "rules/Contests.h"
#include "social/PlayerRow.h"

class FriendInfo;

// A player on a list that has an order: their place there, and what decides on it.
class NeighborItemInfo : public PlayerRow {
 public:
  // What the server's lists go by (FriendManager::getNeighborList).
  enum Category {
    LEVEL = 0,
    LIKES = 1,
    BEST_SALES = 2,
    REPUTATION = 3,
    SOCIAL_LEVEL = 4,
    LATEST_LOGIN = 5,
    SAME_LEVEL = 6,
    RANKING_SCORE = 7,
    CAFE_BEST_SALES = 8,
    CAFE_REPUTATION = 9,
    CAFE_RANKING_SCORE = 10,
    DONATION_LEVEL = 11,
  };
  bool init(FriendInfo* whose, Category category);
  bool init(FriendInfo* whose, rules::Contest contest);

  // The tutorial's hand shows the way to them.
  HandPlace placeToVisit() const;

 private:
  struct Score {
    const char* picture = nullptr;  // none: the level decides, which every row shows
    double value = 0;
  };
  static Score scoreOf(const FriendInfo& one, Category category);
  bool read(FriendInfo* whose, int place, Score score);
};
