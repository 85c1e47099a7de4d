#pragma once

#include <string>

// Hears what becomes of rewarded video ads. The reward may come before or after the ad was dismissed.
class IMobileAd {
 public:
  virtual ~IMobileAd() = default;
  // An empty status: the ad service is ready. A text says why it isn't.
  virtual void onInitializationComplete(const std::string& status) = 0;
  virtual void onAdLoaded() = 0;
  virtual void onAdFailedToLoad(const std::string& msg) = 0;
  virtual void onAdShowedFullScreenContent() = 0;
  virtual void onAdFailedToShowFullScreenContent(const std::string& msg) = 0;
  virtual void onAdDismissedFullScreenContent() = 0;
  virtual void onUserEarnedReward(const std::string& type, int amount) = 0;
};
