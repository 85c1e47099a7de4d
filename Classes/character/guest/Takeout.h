#pragma once

#include "common/QtScroll.h"

class TakeoutGuests;

// What the takeout stand shows: each oven's guest, where they are and what they want. The player serves them
// from here, and calls the next one for diamonds.
class Takeout : public QtScroll {
 public:
  bool init(TakeoutGuests* guests);

  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

 private:
  engine::Ref<TakeoutGuests> m_guests;
};
