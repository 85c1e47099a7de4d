#pragma once

#include "common/Popup.h"

class Request;

// Sells the next level of a skill for gift cards: what it adds now, what with the next level, and how much
// reputation comes with it. It stays open for the level after that.
//
// Its layout has the stars' row, "layerPlus" with the arrows between now and next, "sprGiftcard" and
// "labelConfirm", which is on the button when there is no next level.
class SkillUp : public Popup {
 protected:
  struct Skill {
    int level = 0, highest = 0;
    int price = 0;  // of the next level, in gift cards
    int reputation = 0, nextReputation = 0;

    int gain() const { return nextReputation - reputation; }
  };
  virtual Skill skill() const = 0;
  // Calls `drawGain` for each thing that the skill improves.
  virtual void drawGains() const = 0;
  virtual std::string question(const Skill& skill) const = 0;
  virtual Request* skillUp(const Skill& skill) const = 0;
  // The player has the next level.
  virtual void raise() = 0;

  bool readSkill(std::string_view layout);
  // Around the arrow at that point.
  void drawGain(int x, int y, const std::string& now, const std::string& next) const;

 private:
  void drawSkillUp();
  void drawStars(const Skill& skill) const;
  void drawReputation(const Skill& skill) const;
  void giftcardClicked();
  void onSkillUpCompleted();

  Skill m_drawn;
};
