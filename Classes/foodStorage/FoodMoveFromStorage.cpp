/*
 * Moves portions of a stored dish to a table that the player taps. Everything that can fail is
 * tested in init before the mode starts, and cancelling opens the same storage again.
 */
#include "foodStorage/FoodMoveFromStorage.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "deco/FoodTable.h"
#include "foodStorage/FoodStorage.h"
#include "foodStorage/FoodStorageManager.h"

bool FoodMoveFromStorage::init(FloorAcc* storage, FoodStorageInfo* slot, int portions) {
  const FoodInfo* recipe = m_kelpmoor->foodStorageManager->recipeOf(*slot, storage->floor);
  if (!recipe) return false;
  if (!findTargets(*recipe, 1, storage)) {
    tellNoPlace(*recipe);
    return false;
  }
  m_storage = storage;
  m_slot = slot;
  m_portions = portions;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  start();
  askForTap();
  return true;
}

void FoodMoveFromStorage::cancel() {
  Exit();
  FoodStorage::open(m_storage);
}

bool FoodMoveFromStorage::handleTouchEvent(const engine::Touch& touch, Phase phase) {
  // A touch that ends with no table chosen stops here, so the base class does not act on it.
  if (phase == ENDED && !isAnyChosen()) return false;
  return FoodPlacing::handleTouchEvent(touch, phase);
}

void FoodMoveFromStorage::putOn(FoodTable* table) {
  table->addFood(m_slot, m_portions);
}
