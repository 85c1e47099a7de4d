#pragma once

#include <vector>

#include "common/ListScreen.h"
#include "franchise/FrUserInfo.h"

// Base of the screens that list who took part in something of the club's. The members who didn't follow.
class FrParticipants : public ListScreen {
 public:
  void show(engine::Node* over) override;
  void lookAgain() override;
  int cellCount(engine::ListView* list) override;
  // The club's members have changed.
  void refresh();

 protected:
  using Members = std::vector<engine::Ref<FrUserInfo>>;
  // The members are known: asks for the participants, or shows those that are known.
  virtual void membersKnown() = 0;
  void showParticipants(Members participants);
  const Members& listed() const { return m_listed; }

 private:
  Members m_participants;
  Members m_listed;
};
