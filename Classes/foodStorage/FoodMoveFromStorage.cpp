#include "foodStorage/FoodMoveFromStorage.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "deco/FoodTable.h"
#include "engine/Host.h"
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
  hideBalloons();
  addBar();
  return true;
}

void FoodMoveFromStorage::addBar() {
  engine::Node* bar = engine::readLayout(
      "ccb/foodStorage/mainUI_foodStorage.ccbi",
      engine::Bindings().selector("foodStorageBackClicked", this, &FoodMoveFromStorage::cancel));
  if (!bar) return;
  constexpr int overMap = 11;
  engine::layOut(bar, engine::host().visibleSize());
  frontScreen()->addChild(bar, overMap);
  m_bar = bar;
}

void FoodMoveFromStorage::Exit() {
  if (m_bar) m_bar->removeFromParent();
  FoodPlacing::Exit();
}

void FoodMoveFromStorage::cancel() {
  Exit();
  FoodStorage::open(m_storage);
}

bool FoodMoveFromStorage::handleTouchEvent(const engine::Touch& touch, Phase phase) {
  if (phase == ENDED && !isAnyChosen()) return false;
  return FoodPlacing::handleTouchEvent(touch, phase);
}

void FoodMoveFromStorage::putOn(FoodTable* table) {
  table->addFood(m_slot, m_portions);
}
