#pragma once

#include "common/Popup.h"
#include "common/Tabs.h"

// What counts in the contests of each floor, and what their winners get.
class RankingHelp : public Popup {
 public:
  bool init(int floor);

 private:
  void showFloor(int floor);

  engine::Ref<Tabs> m_floors;
};
