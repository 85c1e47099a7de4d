/*
 * Fills the takeout list with one cell for each slot of the guests' floor; init stores the guests
 * first, because the list's count and cells are taken from them.
 */
#include "character/guest/Takeout.h"

#include "character/guest/TakeoutGuests.h"
#include "character/guest/TakeoutItem.h"
#include "shop/Shop.h"

bool Takeout::init(TakeoutGuests* guests) {
  m_guests = guests;
  if (!read("ccb/takeout/takeout.ccbi", scrollBindings())) return false;
  addList();
  reloadList({});
  return true;
}

int Takeout::cellCount(engine::ListView*) {
  return rules::TAKEOUT_SLOTS[m_guests->floor()->number()];
}

engine::Size Takeout::cellSize(engine::ListView*, int) {
  return TakeoutItem::SIZE;
}

engine::ListCell* Takeout::cellAt(engine::ListView* list, int index) {
  auto* cell = static_cast<TakeoutItem*>(list->takeFreeCell());
  // A free cell may have shown another slot, so it is drawn anew for this index.
  if (!cell) cell = engine::make<TakeoutItem>();
  cell->drawTakeoutItem(m_guests, index);
  return cell;
}
