#pragma once

#include "common/IShowsOffers.h"
#include "common/Tabs.h"
#include "social/NeighborItemInfo.h"
#include "social/NeighborList.h"

// The best players since the game began, by what each tab is about. The second floor has fewer tabs.
class HallOfFame : public NeighborList, public IShowsOffers {
 public:
  bool init();
  void show(engine::Node* over) override;
  // Others have gone on playing, and so has the player.
  void offersChanged() override { lookAgain(); }

 private:
  void categoryClicked(int tab);
  void floorClicked();
  void infoClicked();

  void showTab(int tab, Wait wait);
  void nameTabs();
  Request* ask(int which) override;
  engine::ListCell* rowOf(FriendInfo* player) override;
  void listed(int count) override;

  engine::Ref<Tabs> m_tabs;
  int m_floor = 0;
};
