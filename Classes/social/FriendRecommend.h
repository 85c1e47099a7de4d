#pragma once

#include "common/Tabs.h"
#include "social/NeighborList.h"

// Players who may become friends: who has played lately, and who is as far as the player.
class FriendRecommend : public NeighborList {
 public:
  bool init();
  void show(engine::Node* over) override;
  // Also on the visit that began here.
  HandPlace taught() override;
  HandPlace wayOut() override;

 private:
  Request* ask(int which) override;
  engine::ListCell* rowOf(FriendInfo* player) override;
  void categoryClicked(int tab);

  engine::Ref<Tabs> m_tabs;
};
