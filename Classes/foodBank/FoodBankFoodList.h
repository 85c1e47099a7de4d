#pragma once

#include "delivery/FoodPicker.h"

class FoodBank;

// The dishes of which there is enough for that place. The one that the player taps is shown with what it
// brings.
class FoodBankFoodList : public FoodPicker {
 public:
  bool init(FoodBank* bank, int place, engine::Callback<const FoodInfo*> chosen);

 private:
  void ask(const FoodInfo* recipe) override;

  int m_place = 0;
};

// Whether the player gives that dish to the place.
class FoodBankDonatePopup : public Popup {
 public:
  bool init(const FoodInfo* food, int place, engine::Callback<> confirmed);

 private:
  void confirmClicked();

  engine::Callback<> m_confirmed;
};
