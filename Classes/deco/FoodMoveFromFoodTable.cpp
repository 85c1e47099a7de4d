#include "deco/FoodMoveFromFoodTable.h"

#include "common/Questions.h"
#include "common/Text.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"

bool FoodMoveFromFoodTable::init(FoodTable* source) {
  const FoodInfo* dish = source->food;
  if (!dish) return false;
  if (!findTargets(*dish, 1, source)) {
    tell(tr("{}{을} 진열할 수 있는 진열대가 필요합니다.\n(진열대에는 용량 제한이 있습니다.)",
            "There is no food table that can hold {}.\n(A food table has a capacity.)", dish->getName()));
    return false;
  }
  m_source = source;
  start();
  hideBalloons();
  return true;
}

void FoodMoveFromFoodTable::putOn(FoodTable* table) {
  table->addFood(m_source);
}

void FoodMoveFromFoodTable::putInto(FloorAcc* storage) {
  storage->addFood(m_source);
}
