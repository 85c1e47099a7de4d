#pragma once

#include <string>

#include "bridge/Bridge.h"
#include "bridge/IMobileAd.h"

// Rewarded video ads: one is loaded ahead, then shown.
class MobileAd : public Bridge<IMobileAd> {
 public:
  void Init(engine::Listener<IMobileAd> handler);
  void loadRewardedAd(const std::string& adUnitId);
  void show();
  // The ad service's own test screen.
  void launchTestSuite();
};
