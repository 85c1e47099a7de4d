#pragma once

#include "common/Popup.h"

class Whale;

// What the baby whale would like to eat, and how many portions of it are there. It can be served, sent away,
// or asked to wait.
class WhaleFoodPopup : public Popup {
 public:
  bool init(Whale* whale);
  // Guests eat of it meanwhile.
  void process() override;

 private:
  void confirmClicked();
  void declineClicked();

  engine::Ref<Whale> m_whale;
  int m_portions = -1;  // that are shown
};
