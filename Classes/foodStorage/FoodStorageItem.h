#pragma once

#include "common/LayoutNodes.h"
#include "common/ListTap.h"
#include "engine/input/ListView.h"

class FoodStorage;
class FoodStorageInfo;

// One slot in the food storage's window: the dish, its price, how full the slot is, and who has ordered it.
class FoodStorageItem : public engine::ListCell, LayoutNodes {
 public:
  static constexpr engine::Size SIZE{254, 280};

  // Also anew, for another slot; without one the place is empty.
  void show(FoodStorage* window, FoodStorageInfo* slot, int floor, int capacity);

 private:
  void drawDish(int floor);
  void btnBackClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Weak<FoodStorage> m_window;
  engine::Ref<FoodStorageInfo> m_slot;
  ListTap m_tap;
};
