#pragma once

#include "cookbook/StoveBubble.h"

class OvenDeco;

// The bubble beside an oven: a dish that cooks can also be finished with a video, and a ready one is placed
// on a table.
class CookingInfoPopup : public StoveBubble {
 public:
  bool init(OvenDeco* oven);
  HandPlace taught() override;

 private:
  void readyClicked() override;
  void menuClicked() override;
  void rightClicked() override;
  // The tutorial has the player carry the dish away.
  bool isTaught() const;
  void adClicked();

  engine::Ref<OvenDeco> m_oven;
};
