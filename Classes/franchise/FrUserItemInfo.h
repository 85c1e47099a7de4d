#pragma once

#include "social/PlayerRow.h"

class FrMissionInfo;
class FrUserInfo;

// A club member, with the role that an officer can change; or whoever took part in a mission, with their
// score.
class FrUserItemInfo : public PlayerRow {
 public:
  bool init(FrUserInfo* member) { return init(member, nullptr); }
  bool init(FrUserInfo* member, const FrMissionInfo* mission);

 private:
  bool mayChange() const;
  void drawScore(const FrMissionInfo& mission) const;
  void drawPlace(int place) const;
  void roleClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Ref<FrUserInfo> m_member;
};
