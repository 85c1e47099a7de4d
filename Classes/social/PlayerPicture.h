#pragma once

#include "common/LayoutNodes.h"

class UserInfo;

// A player as others see them: their photo, once it has come, or their emblem. Its 0,0 is the middle.
class PlayerPicture : public engine::Node, private LayoutNodes {
 public:
  bool init(UserInfo& whose);

 private:
  void onPhotoDownloadCompleted(const engine::Picture& photo);
};
