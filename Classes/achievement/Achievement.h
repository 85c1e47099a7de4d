#pragma once

#include <utility>

#include "achievement/AchievementInfo.h"
#include "common/ListScreen.h"

// The achievements, with a tab for each floor. It opens at the first star that can be claimed.
class Achievement : public ListScreen {
 public:
  bool init();
  void closeClicked() override;
  void process() override;
  int cellCount(engine::ListView* list) override;
  // The stars of the floor, and how many each floor has to claim.
  void drawTitle() const;

 private:
  engine::ListCell* makeRow(int index) override;
  void firstClicked() { floorClicked(0); }
  void secondClicked() { floorClicked(1); }
  void floorClicked(int floor);
  void InitList();

  int m_floor = 0;
  std::pair<int, int> m_claimable;  // on each floor, as shown
};
