#pragma once

#include "character/pet/AnimalPopup.h"

// The next stray: when it comes, and what it costs to call it now.
class GetStreetPet : public AnimalPopup {
 public:
  bool init();

 private:
  double secondsLeft() const override;
  int priceOf(int seconds) const override;
  std::string questionFor(int price) const override;
  Request* payFor(int price) const override;
  void bringNow() override;
  std::string arrival() const override;

  std::string m_name;
};
