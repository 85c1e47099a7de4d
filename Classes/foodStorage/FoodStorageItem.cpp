#include "foodStorage/FoodStorageItem.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "foodStorage/FoodStorage.h"
#include "foodStorage/FoodStorageManager.h"

namespace {

constexpr NumberType PLAIN = 0;
constexpr NumberType HELD = 2;

}  // namespace

void FoodStorageItem::show(FoodStorage* window, FoodStorageInfo* slot, int floor, int capacity) {
  m_window = window;
  m_slot = slot;
  if (!drawCard(slot ? m_kelpmoor->foodStorageManager->recipeOf(*slot, floor) : nullptr)) return;
  constexpr int middle = 116;
  constexpr int y = 35;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  graphics.drawNumber(HELD, engine::Align::Right, middle - 5, y, slot ? slot->count : 0, node("layerNumber"));
  graphics.drawNumber(PLAIN, engine::Align::Left, middle, y, "/" + QtUtil::getDecimalFormat(capacity),
                      node("layerNumber"));
}

void FoodStorageItem::clicked() {
  if (m_window) m_window->slotClicked(m_slot);
}
