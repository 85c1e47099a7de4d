#pragma once

#include "common/Tabs.h"
#include "social/NeighborList.h"

// Players who may become friends: who has played lately, and who is as far as the player.
class FriendRecommend : public NeighborList {
 public:
  bool init();
  void show(engine::Node* over) override;
  void closeClicked() override;
  void process() override;

 private:
  Request* ask(int which) override;
  engine::ListCell* rowOf(FriendInfo* player) override;
  void listed(int count) override;
  void tabPressed(int tab);
  // The last steps of the tutorial: a visit to the first one on the list, and the way out from here.
  void setTutorialPointer() const;

  engine::Ref<Tabs> m_tabs;
  bool m_isAway = false;  // visits somebody
};
