#pragma once

#include "network/QtHttpClient.h"
#include "rules/Goods.h"

// Rewards for watched videos.
class VideoAdManager : public QtHttpClient {
 public:
  // The root's, which lives as long as the game.
  static VideoAdManager& get();

  double videoAdRewardId = 0;  // the server's word for the next reward

  // Before a video plays: asks for the number under which its reward can be claimed. That is one of
  // rules::VIDEO_GOODS, or nothing that the player owns: a dish is done at once then.
  Request* videoAdReady(rules::Good wanted);
  // Claims the reward.
  Request* videoAdReward();

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;
};
