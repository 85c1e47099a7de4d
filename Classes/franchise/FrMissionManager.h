#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "franchise/FrUserInfo.h"
#include "network/QtHttpClient.h"
#include "rules/Clubs.h"

// A club mission: its definition, and the club's current or last run of it.
class FrMissionInfo : public engine::Object {
 public:
  // The targets follow from how many members the club had at the start; without a number they stay.
  void setMemberCnt(int members);
  bool isRunning() const;
  // Its end has passed, also for the server, which counts whole seconds: there can be another one.
  bool isOver() const;
  int getLevel() const { return rules::missionLevels(lv, score); }

  int no = 0;
  std::string title, title2;  // Korean, English
  int score = 0;
  rules::MissionTargets lv{};  // the score that each level needs
  int missionId = 0;           // the run; 0: the club never ran this mission
  std::int64_t creTime = 0, endTime = 0;
  int inMission = 0;  // the player takes part
  int myScore = 0;
  int reward = 0;  // 1 once the player has taken it
  int rank = -1;
  int joinCnt = 0;    // members who scored
  int memberCnt = 0;  // at the start
};

// The club's missions. A mission's place in the list is its number.
class FrMissionManager : public QtHttpClient {
 public:
  // Reads the mission table and forgets all runs; false when it is broken, and then there is no login.
  bool Init();
  const std::vector<engine::Ref<FrMissionInfo>>& missionList() const { return m_missions; }
  FrMissionInfo* getMissionInfo(int no) const;
  // The running one; without one the last that ran.
  FrMissionInfo* getLatestMission() const;
  FrMissionInfo* getCurrentMission() const;  // none while none runs
  bool checkMission(int no) const;

  // --- As the last answers told it ---
  static constexpr int NONE = -1;
  int nextMissionNo = NONE;  // the one that can be started
  // The run that was started.
  int missionId = 0, memberCnt = 0;
  std::int64_t creTime = 0, endTime = 0;
  // Who took part in the run that is looked at.
  int joinCnt = 0;
  std::vector<engine::Ref<FrUserInfo>> userList;

  Request* getMissionList();
  Request* getMissionDetailList(int frMissionId);
  // `missionTime` is a place in rules::MISSION_TIMES. When a mission runs already the request is granted,
  // tells that one, and has a message (rules::MISSION_RUNS).
  Request* startMission(int missionNo, int missionTime);
  Request* reward(int runId);
  Request* missionSetting(bool autoStart);
  Request* warSetting(bool autoStart);  // of sales missions

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  bool parseFrMissionList(const pugi::xml_node& body);
  void parseFrMissionDetailList(const pugi::xml_node& body);

  std::vector<engine::Ref<FrMissionInfo>> m_missions;
};
