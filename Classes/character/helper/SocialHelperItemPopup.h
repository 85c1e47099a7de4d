#pragma once

#include <vector>

#include "common/QtScroll.h"
#include "user/Rewards.h"

class SocialHelper;

// What the helper brings from the friends. The game draws which parts and side dishes are among it, and the
// player gets everything when this closes.
class SocialHelperItemPopup : public QtScroll {
 public:
  bool init(SocialHelper* helper);
  void closeClicked() override;
  // The server has told how much there is, and then that it is the player's.
  void onCompleteHelperGetItem();
  void onCompleteHelperSendItem();

  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

 private:
  void createItem();
  // Answers how many of them nobody needs.
  int drawParts(rules::Good part, int count);

  engine::Ref<SocialHelper> m_helper;
  std::vector<Reward> m_items;
  bool m_isGranted = false;  // before that they aren't the player's
};
