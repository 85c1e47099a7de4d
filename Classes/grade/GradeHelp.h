#pragma once

#include "common/Popup.h"

// The five tiers of grades, where each begins, and what opens with it.
class GradeHelp : public Popup {
 public:
  bool init(int floor);
  void closeClicked() override;
  HandPlace taught() override;
};
