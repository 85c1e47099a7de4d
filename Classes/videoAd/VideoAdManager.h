#pragma once

#include "network/QtHttpClient.h"

// What a watched video is worth: one of these.
enum VideoAdType {
  VIDEO_CASH = 0,
  VIDEO_TRUCK_ITEM = 1,
  VIDEO_BOAT_ITEM = 2,
  VIDEO_DRONE_ITEM = 3,
  VIDEO_FOOD_STORE_ITEM = 4,
  VIDEO_PANTRY_ITEM = 5,
  VIDEO_COOKING = 6,  // a dish is done at once; cookbook/CookingVideo sees to it
};

// Rewards for watched videos.
class VideoAdManager : public QtHttpClient {
 public:
  VideoAdType type = VIDEO_CASH;
  int itemId = 0;              // which part, from 1
  double videoAdRewardId = 0;  // the server's word for this reward

  // Before a video plays: asks for the number under which its reward can be claimed.
  Request* videoAdReady(VideoAdType wanted, int part);
  // Claims the reward.
  Request* videoAdReward();

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;
};
