#pragma once

#include "common/ListScreen.h"
#include "mission/MissionInfo.h"

// The missions that the player's level has opened. The list stays as it was when it opened, until something
// in it is refused.
class Mission : public ListScreen {
 public:
  bool init();
  void closeClicked() override;
  void lookAgain() override;
  int cellCount(engine::ListView* list) override;
  // Another row may stand where that one was claimed.
  void drawClaims() const;

 private:
  engine::ListCell* makeRow(int index) override;

  std::vector<engine::Ref<MissionInfo>> m_missions;
};
