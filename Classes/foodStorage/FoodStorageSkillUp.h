#pragma once

#include "common/SkillUp.h"

class FoodStorage;

// Raises the skill of the first floor's food storage, which then has more slots, larger ones, and brings more
// reputation.
class FoodStorageSkillUp : public SkillUp {
 public:
  bool init(FoodStorage* window);
  void process() override;

 private:
  Skill skill() const override;
  void drawGains() const override;
  std::string question(const Skill& skill) const override;
  Request* skillUp(const Skill& skill) const override;
  void raise() override;

  engine::Weak<FoodStorage> m_window;
  int m_level = -1;  // of the storage, as shown
};
