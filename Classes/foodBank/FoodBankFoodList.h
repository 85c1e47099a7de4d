#pragma once

#include "common/Tabs.h"
#include "delivery/FoodPicker.h"

class FoodBank;

// The dishes of which a floor has enough for that place, with a tab for each floor. The one that the player
// taps is shown with what it brings.
class FoodBankFoodList : public FoodPicker {
 public:
  bool init(FoodBank* bank, int place, engine::Callback<const FoodInfo*> chosen);

 private:
  void ask(const FoodInfo* recipe) override;
  void floorPressed(int floor);

  engine::Weak<FoodBank> m_bank;
  int m_place = 0;
  engine::Ref<Tabs> m_tabs;
};

// Whether the player gives that dish to the place.
class FoodBankDonatePopup : public Popup {
 public:
  bool init(const FoodInfo* food, int place, engine::Callback<> confirmed);

 private:
  void confirmClicked();

  engine::Callback<> m_confirmed;
};
