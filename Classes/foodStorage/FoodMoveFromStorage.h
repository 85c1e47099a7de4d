#pragma once

#include "deco/FoodPlacing.h"

class FoodStorageInfo;

// A stored dish goes onto a food table: so many portions of its slot, as far as there is room. A tap beside
// the tables means nothing here, and the way back leads into the food storage.
class FoodMoveFromStorage : public FoodPlacing {
 public:
  // Not when no table can take the dish, which the player is told.
  bool init(FloorAcc* storage, FoodStorageInfo* slot, int portions);
  bool handleTouchEvent(const engine::Touch& touch, Phase phase) override;
  void cancel() override;

 protected:
  void putOn(FoodTable* table) override;
  void putInto(FloorAcc*) override {}  // it comes from there

 private:
  engine::Ref<FloorAcc> m_storage;
  engine::Ref<FoodStorageInfo> m_slot;
  int m_portions = 0;
};
