#pragma once

#include <vector>

#include "common/IShowsOffers.h"
#include "common/QtScroll.h"
#include "common/Tabs.h"

class ChallengeCell;
class ChallengeItemInfo;
class ChallengeRewardInfo;

// The running season: its missions, and what the points bring. What could be claimed before it opened stands
// first, and nothing changes its place before the next day begins.
class Challenge : public QtScroll, public IShowsOffers {
 public:
  Challenge();
  ~Challenge() override;
  bool init();
  void closeClicked() override;
  void process() override;
  void offersChanged() override;

  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

  enum Tab { MISSIONS, REWARDS };
  void InitCategory(int tab);
  // Points, badges and rows, after a claim.
  void refresh() const;
  int secondsLeft() const { return m_secondsLeft; }

 private:
  void readSeason();
  std::vector<engine::Object*> listed() const;  // on the open tab: a mission or a reward for each card
  void keepPlace() const;
  int getRewardIndex() const;  // the first that can be claimed; -1 without any
  void drawTitle() const;
  void drawTimer();
  void drawPremium() const;
  void infoClicked();
  void premiumClicked();
  void onBuyPremiumCompleted();

  engine::Ref<Tabs> m_tabs;
  std::vector<engine::Ref<ChallengeItemInfo>> m_missions;
  std::vector<engine::Ref<ChallengeRewardInfo>> m_rewards;  // of the premium pass, one in each row
  std::vector<engine::Ref<ChallengeCell>> m_cells;          // of the open tab; none for one not yet in sight
  int m_secondsLeft = -1;                                   // of the season, as they show
};
