/*
 * Draws one slot as a card and passes a click on to the window that shows it.
 */
#include "foodStorage/FoodStorageItem.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "foodStorage/FoodStorage.h"
#include "foodStorage/FoodStorageManager.h"

void FoodStorageItem::drawFoodStorageInfo(FoodStorage* window, FoodStorageInfo* slot, int floor,
                                          int capacity) {
  m_window = window;
  m_slot = slot;
  // An empty slot has no object and therefore no recipe, so the card is drawn from null.
  if (drawCard(slot ? m_kelpmoor->foodStorageManager->recipeOf(*slot, floor) : nullptr)) drawNumber(capacity);
}

void FoodStorageItem::drawNumber(int capacity) const {
  constexpr int middle = 116;
  constexpr int y = 35;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  // The count ends 5 left of the middle and the capacity starts at the middle, so neither moves
  // the other, however many digits they have.
  graphics.drawNumber(NumberType::YELLOW, engine::Align::Right, middle - 5, y, m_slot ? m_slot->count : 0,
                      node("layerNumber"));
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, middle, y,
                      "/" + QtUtil::getDecimalFormat(capacity), node("layerNumber"));
}

void FoodStorageItem::clicked() {
  if (m_window) m_window->slotClicked(m_slot);
}
