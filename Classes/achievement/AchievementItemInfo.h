#pragma once

#include <utility>

#include "achievement/AchievementInfo.h"
#include "common/ListScreen.h"

class Achievement;

// One achievement in the list: what its next star asks for and pays, or that all are claimed.
class AchievementItemInfo : public ListRow {
 public:
  bool init(Achievement* screen, AchievementInfo* info, int index);
  // Each frame: the restaurant goes on, and counts.
  void process();

 private:
  // The player's, or a visited friend's.
  int star() const;
  int count() const;
  // Of the next star.
  int target() const;

  void drawInfo() const;
  void drawNumber() const;
  void drawProgress() const;

  void claimClicked(engine::Object* sender, engine::ButtonEvent event);
  void onClaimCompleted();

  engine::Weak<Achievement> m_screen;
  engine::Ref<AchievementInfo> m_info;
  std::pair<int, int> m_drawn{-1, 0};  // stars, and what is counted
};
