#pragma once

#include <string>

#include "bridge/Bridge.h"
#include "bridge/IMobileAd.h"

// Rewarded video ads: one is loaded ahead, then shown.
class MobileAd : public Bridge<IMobileAd> {
 public:
  void Init(const engine::Listener<IMobileAd>& handler);
  // The phone has spoken of videos. A machine that shows none never does.
  static bool isThere() { return s_isThere; }
  // Who hears it when the phone speaks.
  static IMobileAd* spokenTo();
  void loadRewardedAd(const std::string& adUnitId);
  void show();
  // The ad service's own test screen.
  void launchTestSuite();

 private:
  static inline bool s_isThere = false;
};
