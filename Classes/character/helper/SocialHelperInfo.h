#pragma once

#include "common/Popup.h"

class SocialHelper;

// What the helper does.
class SocialHelperInfo : public Popup {
 public:
  bool init(const SocialHelper* helper);
};
