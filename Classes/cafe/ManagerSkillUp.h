#pragma once

#include "common/Popup.h"

// Raises the skill of the cafe's manager: the ingredient store holds more and is refilled sooner, pantry and
// food storage hold more, and the cafe's reputation grows. It stays open for the next level.
class ManagerSkillUp : public Popup {
 public:
  // The screen below hears of each new level.
  bool init(engine::Callback<> raised);

 private:
  void drawSkillUp();
  void drawGain(int x, int y, int perLevel, const char* sign, const char* unit) const;
  void giftcardClicked();
  void onSkillUpCompleted();

  engine::Callback<> m_raised;
};
