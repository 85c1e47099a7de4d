#pragma once

#include "rules/Goods.h"
#include "videoAd/VideoAd.h"

// A video for one viroru or one part. There are some a day.
class ItemVideo : public VideoAd {
 public:
  explicit ItemVideo(rules::Good good) : m_good(good) {}
  // Nothing happens while none is loaded.
  void start();

  // The player has it also when the shop that offered it is closed by then.
  void earned() override;

 private:
  void onVideoAdReadyCompleted();
  void onVideoAdRewardCompleted();

  rules::Good m_good;
  bool m_isEarned = false;
};
