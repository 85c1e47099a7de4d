#pragma once

#include "franchise/FrParticipants.h"
#include "franchise/FrWarInfo.h"

// What each member has sold for a sales mission: for the current one, or for a past one.
class FrWarDetail : public FrParticipants {
 public:
  static constexpr int CURRENT = 0;
  bool init(int warId = CURRENT);
  void showAnswer();
  // The current one has sold more.
  void warChanged();

 private:
  void membersKnown() override;
  engine::ListCell* makeRow(int index) override;
  std::string salesOf(const FrUserInfo& member) const;

  int m_warId = CURRENT;
  engine::Ref<FrWarInfo> m_war;
};
