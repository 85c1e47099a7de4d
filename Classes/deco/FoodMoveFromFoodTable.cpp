/*
 * Moves a table's dish to another table or the storage. An empty table has nothing to move, and
 * room for one portion is enough to make a target.
 */
#include "deco/FoodMoveFromFoodTable.h"

#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"

bool FoodMoveFromFoodTable::init(FoodTable* source) {
  const FoodInfo* dish = source->food;
  if (!dish) return false;
  if (!findTargets(*dish, 1, source)) {
    tellNoPlace(*dish);
    return false;
  }
  m_source = source;
  start();
  askForTap();
  return true;
}

void FoodMoveFromFoodTable::putOn(FoodTable* table) {
  table->addFood(m_source);
}

void FoodMoveFromFoodTable::putInto(FloorAcc* storage) {
  storage->addFood(m_source);
}
