#pragma once

#include "common/Popup.h"
#include "rules/Emblems.h"

// Puts an emblem together, of a restaurant or a club: one of the backgrounds, and one of the signs on it.
class ChangeLogo : public Popup {
 public:
  struct Logo {
    int background = 0, emblem = 0;
  };
  // `chosen` hears of the new one.
  bool init(Logo before, engine::Callback<Logo> chosen);

 private:
  void turn(int& part, int by, int count);
  void bgLeftClicked() { turn(m_logo.background, -1, rules::EMBLEM_BACKGROUNDS); }
  void bgRightClicked() { turn(m_logo.background, 1, rules::EMBLEM_BACKGROUNDS); }
  void logoLeftClicked() { turn(m_logo.emblem, -1, rules::EMBLEM_SIGNS); }
  void logoRightClicked() { turn(m_logo.emblem, 1, rules::EMBLEM_SIGNS); }
  void confirmClicked();
  void drawChoice() const;

  Logo m_logo;
  engine::Callback<Logo> m_chosen;
};
