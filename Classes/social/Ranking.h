#pragma once

#include "common/IShowsOffers.h"
#include "common/Tabs.h"
#include "rules/Contests.h"
#include "social/NeighborList.h"

// The weekly contests: who leads each of them, this week and the last one, in each class of players.
class Ranking : public NeighborList, public IShowsOffers {
 public:
  bool init();
  void show(engine::Node* over) override;
  // The next week's contests may have begun.
  void offersChanged() override;

 private:
  // The player's own class is shown first.
  void onGetWeeklyRankCompleted();
  void onWeekBegins();

  void locationClicked(int tab);
  void categoryClicked(int tab);
  void moveClicked();
  void infoClicked();

  void showClass(int tab);
  void showContest();
  Request* ask(int which) override;
  engine::ListCell* rowOf(FriendInfo* player) override;
  void listed(int count) override;
  void setTitle();

  engine::Ref<Tabs> m_classes, m_contests;
  int m_tab = 0;  // of the classes
  rules::Contest m_contest = rules::GRADE_CONTEST;
  int m_week = 0;  // 1 for the last one
  std::int64_t m_thisWeek = 0;
};
