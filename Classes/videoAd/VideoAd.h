#pragma once

#include "engine/base/Object.h"

// One rewarded video and what it is watched for. The root keeps it until the next one plays: the reward comes
// before or after the video has been closed, and the screen that offered it may be gone by then.
class VideoAd : public engine::Object {
 public:
  // The phone may say so more than once.
  virtual void earned() = 0;
  virtual void closed() {}
};
