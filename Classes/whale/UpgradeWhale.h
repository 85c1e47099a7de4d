#pragma once

#include "character/pet/UpgradeAnimal.h"

class Whale;

// The screen of the baby whale, with its chance of a cooking mastery coupon. Food brings its next order at
// once.
class UpgradeWhale : public UpgradeAnimal {
 public:
  bool init(Whale* baby);

 private:
  std::string getName() const override;
  std::string& givenName() override;
  Request* sendName() const override;
  double secondsLeft() const override;
  Request* payFor(int price) const override;
  void bringNow() override;

  engine::Ref<Whale> m_whale;
};
