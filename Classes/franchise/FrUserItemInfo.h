#pragma once

#include <string>

#include "social/PlayerRow.h"

class FrUserInfo;

// A club member, with the role that an officer can change; or what somebody has done for a mission of the
// club's.
class FrUserItemInfo : public PlayerRow {
 public:
  bool init(FrUserInfo* member);
  bool init(FrUserInfo* member, const std::string& score);

 private:
  bool read();
  bool mayChange() const;
  void drawPlace(int place) const;
  void roleClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Ref<FrUserInfo> m_member;
};
