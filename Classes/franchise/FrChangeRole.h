#pragma once

#include "common/Popup.h"
#include "franchise/MemberChange.h"

class FrUserInfo;

// What an officer can do with a member: the buttons that the two roles allow.
class FrChangeRole : public Popup {
 public:
  bool init(const FrUserInfo& member);
  // The member has gone or has another role, or the player has.
  void lookAgain() override { close(); }

 private:
  void promoteClicked();
  void demoteClicked();
  void kickoutClicked();
  void changed() { close(); }

  engine::Ref<MemberChange> m_change;
};
