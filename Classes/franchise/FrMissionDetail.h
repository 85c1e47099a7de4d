#pragma once

#include "franchise/FrParticipants.h"

class FrMissionInfo;

// One of the club's missions: what it asks for, and what each member has done for it.
class FrMissionDetail : public FrParticipants {
 public:
  bool init(FrMissionInfo* mission);
  void process() override;
  int cellCount(engine::ListView* list) override { return FrParticipants::cellCount(list) + 1; }
  void showAnswer();

 private:
  engine::ListCell* makeRow(int index) override;
  void membersKnown() override;
  std::string scoreOf(const FrUserInfo& member) const;

  engine::Ref<FrMissionInfo> m_mission;
  bool m_isOver = false;
};
