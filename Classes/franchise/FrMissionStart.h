#pragma once

#include "common/Popup.h"

// How long one of the club's missions is to run, before it starts.
class FrMissionStart : public Popup {
 public:
  enum Kind { MISSION, SALES_MISSION };
  // `chosen` hears of the place in rules::MISSION_TIMES or rules::SALES_MISSION_TIMES.
  bool init(Kind kind, engine::Callback<int> chosen);

 private:
  void checkClicked();
  void confirmClicked();
  void drawDesc() const;

  Kind m_kind = MISSION;
  engine::Callback<int> m_chosen;
  int m_missionTime = 0;
};
