#pragma once

#include "common/Popup.h"
#include "franchise/MemberChange.h"

class FrUserInfo;

// What an officer can do with a member: the buttons that the two roles allow.
class FrChangeRole : public Popup {
 public:
  bool init(const FrUserInfo& member);

 private:
  void promoteClicked();
  void demoteClicked();
  void kickoutClicked();
  void changed() { close(); }

  engine::Ref<MemberChange> m_change;
};
