#pragma once

#include "common/ListScreen.h"

class FrHome;
class FrMissionInfo;

// The club's missions, one of which runs at a time. An officer starts the next one.
class FrMissions : public ListScreen {
 public:
  bool init();
  void show(engine::Node* over) override;
  void lookAgain() override { refreshMission(); }
  void process() override;
  int cellCount(engine::ListView* list) override;
  void showAnswer();

 private:
  engine::ListCell* makeRow(int index) override;
  void refreshMission();
  void drawSetting() const;
  void missionSettingClicked();

  bool m_isAnew = false;  // the list keeps its place
  bool m_isOver = true;   // none runs
};
