/*
 * Draws one recipe of the truck, locked with the level it needs or open, and reports a tap on an
 * open one.
 */
#include "foodTruck/TruckCookBookItemInfo.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "foodTruck/TruckFoodInfo.h"

TruckCookBookItemInfo::TruckCookBookItemInfo(TruckFoodInfo* food, Selected selected)
    : m_food(food), m_selected(selected) {
  const bool isOpen = food->isOpen();
  drawRecipe(*food, !isOpen, {food->getLargePicture()});
  if (!isOpen)
    explainLevel(food->level,
                 tr("푸드 트럭 레벨 {}에서\n열립니다.", "unlocks at\nthe truck level {}.", food->level));
}

void TruckCookBookItemInfo::onButtonClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Asked again at the tap, as the constructor's answer is not kept; a locked dish only makes the
  // sound.
  if (m_food->isOpen()) m_selected(m_food);
}
