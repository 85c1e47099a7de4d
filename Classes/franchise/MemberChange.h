#pragma once

#include <string>

#include "engine/base/Callback.h"

class FrUserInfo;

// An officer gives a member another role, or removes them. The player is asked, the server agrees, the
// records follow, and the player is told.
class MemberChange : public engine::Object {
 public:
  // `changed` hears when it is done.
  MemberChange(const FrUserInfo& member, engine::Callback<> changed);

  void promote();
  void demote();
  void kickout();

 private:
  void ask(int role);
  void send();
  void onChanged();

  const int m_userId;
  const std::string m_nickname;
  const int m_role;  // that the member has
  int m_next = 0;    // that they get
  engine::Callback<> m_changed;
};
