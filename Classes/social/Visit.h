#pragma once

#include <cstdint>

#include "shop/Mode.h"

// Where the player found who is visited. It says where the way back leads.
enum class VisitFrom {
  FRIEND_MAP,  // also to the friends before and after
  REQUESTS,
  BLOCKED,
  SEARCH,
  NEIGHBOURS,
  NOTES,
  CLUB_MEMBERS,
  CLUB_CHAT,
  CLUB_REQUESTS,
};

// The player is out. Meanwhile their restaurant stands still, and when they are back it has sold what it
// could.
//
// A button that leads to somebody calls `Visit::to`; the rest happens here.
class Visit : public Mode {
 public:
  // What was earned at home is reported first. Friends have their place in the list of friends.
  static void to(int userId, VisitFrom from, int index = 0);
  // The one that goes on; none at home.
  static Visit* current();

  bool init(VisitFrom begun);
  VisitFrom from = VisitFrom::FRIEND_MAP;

  // Back to the restaurant.
  void goHome();
  // The friend's scene closes. The player isn't home yet: another friend's restaurant opens next.
  static void leaveFriend();
  // They are: on the map of friends, or in the restaurant.
  void end();

  bool handleTouchEvent(const engine::Touch&, Phase) override { return true; }
  void cancel() override {}
  bool stopsWorld() const override { return true; }

 private:
  void sellMeanwhile();
  void onCheckOffSalesCompleted();

  double m_leaveTime = 0;  // server clock
  int m_gold = 0;          // what was sold while the player was out
};
