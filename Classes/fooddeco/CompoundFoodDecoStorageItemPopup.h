#pragma once

#include "common/Popup.h"
#include "fooddeco/FoodDecoItemInfo.h"

class FoodDecoStorage;

// What five side dishes of a kind would become, and whether the player wants that.
class CompoundFoodDecoStorageItemPopup : public Popup {
 public:
  bool init(FoodDecoStorage* window, FoodDecoItemInfo* dish);

 private:
  void confirmClicked();
  void sidedishCompound();

  engine::Weak<FoodDecoStorage> m_window;
  engine::Ref<FoodDecoItemInfo> m_dish, m_result;
};
