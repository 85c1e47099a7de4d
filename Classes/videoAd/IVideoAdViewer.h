#pragma once

// A popup that showed a rewarded video. While it is open it claims the reward itself.
class IVideoAdViewer {
 public:
  virtual ~IVideoAdViewer() = default;
  virtual void onUserEarnedReward() = 0;
  virtual void onAdDismissed() {}
  // A cooking has been finished early for the video.
  virtual void onVideoAdRewardCompleted() {}
};
