#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "network/QtHttpClient.h"

// A club mission: its definition, and the club's current or last run of it.
class FrMissionInfo : public engine::Object {
 public:
  int no = 0;
  std::string title, title2;  // Korean, English
  int score = 0;
  std::array<int, 10> lv{};  // the score that each level needs
  int missionId = 0;         // the run; 0: the club never ran this mission
  std::int64_t creTime = 0, endTime = 0;
  int inMission = 0;  // the player takes part
  int memberCnt = 0;
};

// The club's missions. A mission's place in the list is its number.
class FrMissionManager : public QtHttpClient {
 public:
  // Reads the mission table; false when it is broken, and then there is no login.
  bool Init();
  FrMissionInfo* getMissionInfo(int no) const;

 private:
  std::vector<engine::Ref<FrMissionInfo>> m_missions;
};
