#pragma once

#include "common/Popup.h"
#include "cookbook/FoodInfo.h"
#include "foodStorage/FoodStorageInfo.h"

class AmountPicker;
class FoodStorage;

// A slot of the food storage: so many portions as the player says go onto a food table, or are thrown away.
class FoodStorageItemPopup : public Popup {
 public:
  bool init(FoodStorage* window, FoodStorageInfo* slot);
  HandPlace taught() override;

 private:
  static bool isTaught();
  void confirmClicked();
  void removeClicked();
  void throwAway();
  void onCompleteUpdateFoodStorage();

  engine::Weak<FoodStorage> m_window;
  engine::Ref<FoodStorageInfo> m_slot;
  engine::Ref<FoodInfo> m_recipe;
  engine::Weak<AmountPicker> m_amount;
};
