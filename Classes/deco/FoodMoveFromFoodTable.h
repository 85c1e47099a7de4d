#pragma once

#include "deco/FoodPlacing.h"

// A food table's dish goes to another table, or into the food storage: as much of it as there is room for.
class FoodMoveFromFoodTable : public FoodPlacing {
 public:
  // Not when there is no place for the dish, which the player is told.
  bool init(FoodTable* source);

 protected:
  void putOn(FoodTable* table) override;
  void putInto(FloorAcc* storage) override;

 private:
  engine::Ref<FoodTable> m_source;
};
