#pragma once

#include "common/Popup.h"

// Before a sales mission: what it is, and its start by an officer of a club that has enough members.
class FrWarStart : public Popup {
 public:
  bool init();
  void process() override;
  // Somebody else may have started it.
  void lookAgain() override { m_isOld = true; }

 private:
  void startClicked();
  void startWar(int missionTime);
  void onStartWarCompleted();
  void prevMissionClicked();
  void infoClicked();

  bool m_isOld = false;
};
