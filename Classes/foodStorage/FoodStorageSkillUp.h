#pragma once

#include "common/Popup.h"

class FoodStorage;

// Raises the skill of the first floor's food storage, which then has more slots, larger ones, and brings more
// reputation. It stays open for the next level.
class FoodStorageSkillUp : public Popup {
 public:
  bool init(FoodStorage* window);

 private:
  void drawSkillUp();
  void drawStars(int level) const;
  void drawGain(int y, int perLevel) const;
  void giftcardClicked();
  void onSkillUpCompleted();

  engine::Weak<FoodStorage> m_window;
};
