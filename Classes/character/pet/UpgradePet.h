#pragma once

#include "character/pet/AnimalPopup.h"
#include "engine/input/EditBox.h"

class PetInfo;

// The screen of a pet: its name, what it does for the restaurant now and at the next level, how often it was
// stroked for that, and when it has the next gift. Food brings the gift at once.
class UpgradePet : public AnimalPopup, public engine::EditDelegate {
 public:
  bool init(PetInfo* pet);
  void process() override;
  void closeClicked() override;
  void editingEnded(engine::EditBox* name) override;

 private:
  double secondsLeft() const override;
  int priceOf(int seconds) const override;
  std::string questionFor(int price) const override;
  Request* payFor(int price) const override;
  void bringNow() override;
  std::string arrival() const override;

  void drawName();
  void drawAbilities() const;
  void drawLevel() const;

  engine::Ref<PetInfo> m_pet;
  std::string m_name;  // as shown
};
