#pragma once

#include "common/ListScreen.h"
#include "dailyQuest/DailyQuestInfo.h"

class DailyQuest;

// One of today's quests: how far it is, how long it still runs, and its reward.
class DailyQuestItemInfo : public ListRow {
 public:
  bool init(DailyQuest* screen, DailyQuestInfo* quest);
  // Each frame.
  void drawTimer() { ListRow::drawTimer(m_quest->startTime, m_quest->endTime); }
  // Whether it can be claimed.
  void drawClaim() const;

 private:
  void drawProgress() const;
  void drawReward() const;
  void claimClicked(engine::Object* sender, engine::ButtonEvent event);
  void onClaimCompleted();

  engine::Weak<DailyQuest> m_screen;
  engine::Ref<DailyQuestInfo> m_quest;
};
