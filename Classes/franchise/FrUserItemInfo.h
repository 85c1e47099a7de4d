#pragma once

#include <string>

#include "social/PlayerRow.h"

class FrUserInfo;

// A club member, with the role that an officer can change; or what somebody has done for a mission of the
// club's.
class FrUserItemInfo : public PlayerRow {
 public:
  bool init(FrUserInfo* member);
  // Who is read about can't always be visited from there.
  bool init(FrUserInfo* member, const std::string& score, bool canVisit);

 private:
  bool read();
  void makeRoomForScore() const;
  void useRoomOfVisit() const;
  bool mayChange() const;
  void drawPlace(int place) const;
  void roleClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Ref<FrUserInfo> m_member;
};
