#pragma once

#include "common/SkillUp.h"

// Raises the skill of the cafe's manager, who then gets more out of the ingredient store, the pantry and the
// food storage upstairs.
class ManagerSkillUp : public SkillUp {
 public:
  // Whoever opened it hears of each new level.
  bool init(engine::Callback<> raised);

 private:
  Skill skill() const override;
  void drawGains() const override;
  std::string question(const Skill& skill) const override;
  Request* skillUp(const Skill& skill) const override;
  void raise() override;

  engine::Callback<> m_raised;
};
