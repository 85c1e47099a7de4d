#pragma once

#include <array>

#include "common/ListScreen.h"
#include "common/Tabs.h"

// The news, and the mailbox with presents and the rewards of events. Each tab is asked for when it is looked
// at first, and keeps its place.
class News : public ListScreen {
 public:
  bool init();
  void show(engine::Node* over) override;
  void closeClicked() override;
  void process() override;
  int cellCount(engine::ListView* list) override;
  // How much is new on each tab.
  void drawCnt() const;

 private:
  enum Tab { NEWS, MAILBOX };

  engine::ListCell* makeRow(int index) override;
  void tabPressed(int tab);
  void ask();
  void onGetNewsListCompleted();
  void onGetEventListCompleted();
  void onGetPresentListCompleted();
  void showList();

  engine::Ref<Tabs> m_tabs;
  struct {
    bool isListed = false;
    float place = 0;
  } m_lists[2];
};
