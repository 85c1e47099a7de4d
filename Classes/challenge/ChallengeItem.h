#pragma once

#include "challenge/ChallengeCell.h"

class ChallengeItemInfo;

// A mission of the season: how far the player is, and the points for it; before it counts, the time until
// then.
class ChallengeItem : public ChallengeCell {
 public:
  bool init(Challenge* screen, ChallengeItemInfo* mission);
  void drawState() override;
  void process() override;

 private:
  int secondsLeft() const;  // until it counts; below 0 from then on
  void drawTimer() const;
  void drawInfo() const;
  void claimClicked(engine::Object* sender, engine::ButtonEvent event);
  void onClaimCompleted();

  engine::Ref<ChallengeItemInfo> m_mission;
  int m_secondsLeft = -1;
};
