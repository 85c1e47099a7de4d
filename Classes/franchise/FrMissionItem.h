#pragma once

#include "common/ListScreen.h"

class FrMissionInfo;
class Request;

// One of the club's missions: its score so far, the time it still has, its start, or the player's reward.
class FrMissionItem : public ListRow {
 public:
  bool init(FrMissionInfo* mission);
  void process();  // each frame

 private:
  void drawState();
  void drawReward() const;
  int diamonds() const;
  int getMissionGold() const;
  void detailClicked(engine::Object* sender, engine::ButtonEvent event);
  void startClicked(engine::Object* sender, engine::ButtonEvent event);
  void startMission(int missionTime);
  void onStartMissionCompleted(const Request& answered);
  void rewardClicked(engine::Object* sender, engine::ButtonEvent event);
  void onRewardCompleted();

  engine::Ref<FrMissionInfo> m_mission;
  bool m_isRunning = false;
  int m_shownScore = 0;
};
