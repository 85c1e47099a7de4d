#pragma once

#include "common/IShowsOffers.h"
#include "common/ListScreen.h"
#include "dailyQuest/DailyQuestManager.h"

// Today's quests. They are asked for anew each time it opens.
class DailyQuest : public ListScreen, public IShowsOffers {
 public:
  bool init();
  void show(engine::Node* over) override;
  void closeClicked() override;
  void process() override;
  void offersChanged() override;
  int cellCount(engine::ListView* list) override;
  // How many can be claimed.
  void drawClaim() const;
  // The server has paid these, and the player gets their rewards together.
  static void payOut(const DailyQuestManager::Quests& claimed);

 private:
  engine::ListCell* makeRow(int index) override;
  void onQuestListCompleted();
  void drawList() const;
  void claimClicked();
  void onClaimCompleted();

  DailyQuestManager::Quests m_claimed;  // all at once, while the server is asked
};
