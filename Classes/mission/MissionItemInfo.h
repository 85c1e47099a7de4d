#pragma once

#include "common/ListScreen.h"
#include "mission/MissionInfo.h"

class Mission;

// One mission in the list: its reward, and either that or the way to what has to be done.
class MissionItemInfo : public ListRow {
 public:
  bool init(Mission* screen, MissionInfo* mission);
  void drawClaim() const;

 private:
  void drawInfo() const;
  void drawReward() const;
  void claimClicked(engine::Object* sender, engine::ButtonEvent event);
  void onClaimCompleted();
  void goClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Weak<Mission> m_screen;
  engine::Ref<MissionInfo> m_mission;
};
