#pragma once

#include "common/Popup.h"

class Whale;

// A parent's gift: the player takes viroru or diamonds.
class WhaleChoosePopup : public Popup {
 public:
  bool init(Whale* whale);

 private:
  void cashClicked();
  void diamondClicked();

  engine::Ref<Whale> m_whale;
};
