#pragma once

#include <array>

#include "common/IShowsOffers.h"
#include "common/ListScreen.h"
#include "common/Tabs.h"
#include "network/Request.h"

// The news, and the mailbox with presents and the rewards of events. Each tab is asked for when it is looked
// at first, and keeps its place.
class News : public ListScreen, public IShowsOffers {
 public:
  bool init();
  void show(engine::Node* over) override;
  void closeClicked() override;
  void process() override;
  // A new day has brought more.
  void offersChanged() override;
  int cellCount(engine::ListView* list) override;
  // How much is new on each tab.
  void drawCnt() const;

 private:
  enum Tab { NEWS, MAILBOX };

  engine::ListCell* makeRow(int index) override;
  void tabPressed(int tab);
  void ask(Wait wait = Wait::ASKING);
  bool isOld(int tab) const;
  void onGetNewsListCompleted();
  void onGetEventListCompleted();
  void onGetPresentListCompleted();
  void showList();

  engine::Ref<Tabs> m_tabs;
  Wait m_wait = Wait::ASKING;  // for what was asked last: the mailbox takes two answers
  struct {
    bool isListed = false;
    float place = 0;
  } m_lists[2];
};
