#pragma once

#include "common/Popup.h"

class Whale;

// How a parent is: the gifts that it has brought, and when the next one comes.
class PopupViroruWhale : public Popup {
 public:
  bool init(Whale* whale);
  void process() override;

 private:
  engine::Ref<Whale> m_whale;
  int m_secondsLeft = -1;  // that are shown
};
