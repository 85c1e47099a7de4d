#pragma once

#include "character/pet/UpgradeAnimal.h"

class PetInfo;

// The screen of a pet, with what it does for the restaurant. Food brings its next gift at once.
class UpgradePet : public UpgradeAnimal {
 public:
  bool init(PetInfo* pet);

 private:
  std::string getName() const override;
  std::string& givenName() override;
  Request* sendName() const override;
  double secondsLeft() const override;
  Request* payFor(int price) const override;
  void bringNow() override;

  engine::Ref<PetInfo> m_pet;
};
