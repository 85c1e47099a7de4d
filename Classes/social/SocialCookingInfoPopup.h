#pragma once

#include "cookbook/StoveBubble.h"

class SocialOvenDeco;

// The bubble beside the stand for friends.
class SocialCookingInfoPopup : public StoveBubble {
 public:
  bool init(SocialOvenDeco* stand);

 private:
  // Only friends buy there.
  void readyClicked() override {}
  void menuClicked() override;

  engine::Ref<SocialOvenDeco> m_stand;
};
