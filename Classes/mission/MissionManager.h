#pragma once

#include <vector>

#include "mission/MissionInfo.h"
#include "network/QtHttpClient.h"

// The missions of the player's levels. Whether one is done is seen in the restaurant and the player's record
// whenever somebody asks; only which ones are paid is kept, by the server.
class MissionManager : public QtHttpClient {
 public:
  // Reads the missions, none of them paid; false when the file is broken, and then all stays as it was.
  bool Init();
  // By its place in the file; none past the end.
  MissionInfo* getMissionInfo(int index) const;

  // Done and not yet paid.
  bool checkCompleted(const MissionInfo* mission) const;
  // Those that the player's level has opened and that aren't paid yet.
  std::vector<engine::Ref<MissionInfo>> getOpenMissions() const;
  // How many these are, and how many wait to be claimed.
  int getCnt() const;
  int getCompleteCnt() const;

  // The hand on the level button, for the first missions; other places in the list have none.
  void startPointer(int index);
  void stopPointer();

  // Asks which missions have been paid.
  Request* getMissionList();
  // Whether the server has told it.
  bool knowsPaid() const { return m_knowsPaid; }
  Request* missionReward(const MissionInfo* mission);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  std::vector<engine::Ref<MissionInfo>> m_missions;
  bool m_knowsPaid = false;
};
