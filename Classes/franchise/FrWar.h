#pragma once

#include "common/Popup.h"
#include "franchise/FrWarInfo.h"
#include "rules/Clubs.h"

class Request;

// The club's sales mission: what it has sold of the nine dishes, the stars that they bring, and the player's
// reward.
class FrWar : public Popup {
 public:
  bool init();
  void process() override;
  // The player may have another role.
  void lookAgain() override { m_isOld = true; }

 private:
  const FrWarInfo& war() const;
  int stars() const;
  rules::SalesReward reward() const;

  void drawSetting() const;
  void drawTitle() const;
  void drawFoods() const;
  void drawSales() const;
  void drawReward() const;
  void drawTimer() const;

  void awaitNext();
  void openAnew();
  void refresh();
  void onGetWarInfoCompleted(const Request& answered);
  void detailClicked();
  void prevMissionClicked();
  void missionSettingClicked();
  void infoClicked();
  void rewardClicked();
  void onRewardCompleted();

  int m_frames = 0;  // since the last question
  int m_warId = 0;   // that it shows
  rules::SalesReward m_claimed;
  bool m_isRunning = false;  // until its last sales are known
  bool m_isOver = false;
  bool m_isOld = false;
  double m_drawnAt = 0;
};

// Asks for the club and its sales mission, and opens it: the current one, or the window in which an officer
// starts one.
void openSalesMission();
