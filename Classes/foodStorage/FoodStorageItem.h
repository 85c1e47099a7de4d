#pragma once

#include "foodStorage/DishCard.h"

class FoodStorage;
class FoodStorageInfo;

// One slot in the food storage's window: its dish, and how full it is.
class FoodStorageItem : public DishCard {
 public:
  void drawFoodStorageInfo(FoodStorage* window, FoodStorageInfo* slot, int floor, int capacity);

 private:
  void drawNumber(int capacity) const;
  void clicked() override;

  engine::Weak<FoodStorage> m_window;
  engine::Ref<FoodStorageInfo> m_slot;
};
