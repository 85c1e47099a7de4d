#pragma once

#include "common/Popup.h"

class Grade;

// The five tiers of grades, where each begins, and what opens with it.
class GradeHelp : public Popup {
 public:
  bool init(Grade* screen, int floor);
  void closeClicked() override;

 private:
  engine::Weak<Grade> m_screen;
};
