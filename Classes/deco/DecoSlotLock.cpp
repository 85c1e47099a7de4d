/*
 * Counts a floor's staff and ticks off, in a popup, which of the requirements for a second layout
 * are met.
 */
#include "deco/DecoSlotLock.h"

#include "shop/Restaurant.h"
#include "shop/Shop.h"

rules::Staffing staffingOf(const Shop& floor) {
  const auto count = [](const auto& list) { return static_cast<int>(list.size()); };
  // The social oven is a single pointer, not a list, so it counts as 1 or 0.
  return {count(floor.ovenList), count(floor.cashierList), floor.socialOven ? 1 : 0,
          count(floor.petHouseList)};
}

bool DecoSlotLock::init(int floor) {
  if (!read(floor == 0 ? "ccb/decoShop/decoSlotLock.ccbi" : "ccb/decoShop/decoSlotLock2.ccbi",
            engine::Bindings().selector("confirmClicked", this, &DecoSlotLock::closeClicked)))
    return false;
  const rules::Staffing there = staffingOf(*ownFloor(floor));
  const rules::Staffing& needed = rules::STAFFING_FOR_LAYOUTS[floor];
  node("sprCheck1")->setVisible(there.ovens >= needed.ovens);
  node("sprCheck2")->setVisible(there.counters >= needed.counters);
  // The upper floor is checked for ovens and counters alone; the marks 3 and 4 are looked up just
  // for floor 0.
  if (floor == 1) return true;
  node("sprCheck3")->setVisible(there.stands >= needed.stands);
  node("sprCheck4")->setVisible(there.pets >= needed.pets);
  return true;
}
