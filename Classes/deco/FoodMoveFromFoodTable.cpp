#include "deco/FoodMoveFromFoodTable.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "shop/MyShop.h"

bool FoodMoveFromFoodTable::init(FoodTable* source) {
  const FoodInfo* dish = source->food;
  if (!dish) return false;
  if (!findTargets(*dish, 1, source)) {
    const std::string& name = dish->getName();
    m_kelpmoor->showAlert(
        m_kelpmoor->myShop, POPUP_CONFIRM,
        m_kelpmoor->isKorean()
            ? name + QtUtil::getPostPosition(name) +
                  " 진열할 수 있는 진열대가 필요합니다.\n(진열대에는 용량 제한이 있습니다.)"
            : "There is no food table that can hold " + name + ".\n(A food table has a capacity.)",
        {});
    return false;
  }
  m_source = source;
  start();
  m_kelpmoor->myShop->enableBalloons(false);
  return true;
}

void FoodMoveFromFoodTable::putOn(FoodTable* table) {
  table->addFood(m_source);
}

void FoodMoveFromFoodTable::putInto(FloorAcc* storage) {
  storage->addFood(m_source);
}
