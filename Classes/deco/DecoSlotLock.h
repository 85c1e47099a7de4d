#pragma once

#include "common/Popup.h"
#include "rules/Layouts.h"

class Shop;

// Who and what there is on a floor, of what a second layout asks for.
rules::Staffing staffingOf(const Shop& floor);

// Tells what is still missing for a second layout.
class DecoSlotLock : public Popup {
 public:
  bool init(int floor);
};
