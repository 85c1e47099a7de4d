#pragma once

#include "common/ListScreen.h"
#include "mission/MissionInfo.h"

// The missions that the player's level has opened. The list stays as it was when it opened.
class Mission : public ListScreen {
 public:
  bool init();
  void closeClicked() override;
  int cellCount(engine::ListView* list) override;

 private:
  engine::ListCell* makeRow(int index) override;

  std::vector<engine::Ref<MissionInfo>> m_missions;
};

// One of them: its reward, and either that or the way to what has to be done.
class MissionItemInfo : public ListRow {
 public:
  bool init(Mission* screen, MissionInfo* mission);

 private:
  void drawInfo() const;
  void drawReward() const;
  void claimClicked(engine::Object* sender, engine::ButtonEvent event);
  void onClaimCompleted();
  void goClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Weak<Mission> m_screen;
  engine::Ref<MissionInfo> m_mission;
};
