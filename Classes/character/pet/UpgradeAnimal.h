#pragma once

#include "character/pet/AnimalPopup.h"
#include "engine/input/EditBox.h"

// The screen of an animal that grows with its meals: its name, what its level brings now and next, how far it
// is on the way there, and when it gets the next meal. Food can be had at once.
class UpgradeAnimal : public AnimalPopup, public engine::EditDelegate {
 public:
  void process() override;
  void closeClicked() override;
  void editingEnded(engine::EditBox* name) override;

 protected:
  // `touches` have led to that level.
  bool read(int level, int touches);
  // One of two rows. At the highest level nothing comes next.
  void drawAbility(int row, const char* caption, const std::string& now, const std::string& next) const;

  // --- The animal ---
  // As the player sees it, and what they have written for it.
  virtual std::string getName() const = 0;
  virtual std::string& givenName() = 0;
  virtual Request* sendName() const = 0;

 private:
  int priceOf(int seconds) const override;
  std::string questionFor(int price) const override;
  std::string arrival() const override;

  void onRenamed(const Request& answered);
  void drawName();
  void drawLevel(int level, int touches) const;

  std::string m_name;        // as shown
  std::string m_nameBefore;  // until the server knows the new one
};
