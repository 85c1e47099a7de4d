#pragma once

#include "common/ListScreen.h"
#include "dailyQuest/DailyQuestManager.h"

// Today's quests. They are asked for anew each time it opens.
class DailyQuest : public ListScreen {
 public:
  bool init();
  void show(engine::Node* over) override;
  void closeClicked() override;
  void process() override;
  int cellCount(engine::ListView* list) override;
  // How many can be claimed.
  void drawClaim() const;

 private:
  engine::ListCell* makeRow(int index) override;
  void onQuestListCompleted();
  void claimClicked();
  void onClaimCompleted();

  DailyQuestManager::Quests m_claimed;  // all at once, while the server is asked
};

// One of them: how far it is, how long it still runs, and its reward.
class DailyQuestItemInfo : public ListRow {
 public:
  bool init(DailyQuest* screen, DailyQuestInfo* quest);
  // Each frame.
  void drawTimer();
  // Whether it can be claimed.
  void drawClaim() const;

 private:
  void drawProgress() const;
  void drawReward() const;
  void claimClicked(engine::Object* sender, engine::ButtonEvent event);
  void onClaimCompleted();

  engine::Weak<DailyQuest> m_screen;
  engine::Ref<DailyQuestInfo> m_quest;
  int m_secondsLeft = -1;  // as it shows
};
