#pragma once

#include <array>

#include "challenge/ChallengeCell.h"

class ChallengeRewardInfo;

// What so many points of the season bring: one reward with the premium pass, and a free one.
class ChallengeRewardItem : public ChallengeCell {
 public:
  bool init(Challenge* screen, ChallengeRewardInfo* premium);
  void drawState() override;

 private:
  enum Slot { PREMIUM, FREE, SLOTS };

  void drawReward(Slot slot) const;
  void claimClicked(engine::Object* sender, engine::ButtonEvent event) { claim(PREMIUM, sender, event); }
  void claim2Clicked(engine::Object* sender, engine::ButtonEvent event) { claim(FREE, sender, event); }
  void claim(Slot slot, engine::Object* sender, engine::ButtonEvent event);
  void sellPotion();  // or only claims it
  void onClaimCompleted();
  void give() const;

  std::array<engine::Ref<ChallengeRewardInfo>, SLOTS> m_rewards;  // there may be no free one
  engine::Ref<ChallengeRewardInfo> m_claimed;                     // last asked for
  int m_price = 0;                                                // that it is sold for; 0: it isn't
};
