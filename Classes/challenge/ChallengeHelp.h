#pragma once

#include "common/Popup.h"

// What the season's challenge is, and the time until it begins or ends.
class ChallengeHelp : public Popup {
 public:
  bool init();
  void process() override;

 private:
  void infoClicked();
};
