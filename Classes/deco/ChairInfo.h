#pragma once

#include "deco/ItemInfo.h"
#include "deco/TableInfo.h"

// A guest's seat. It faces the table next to it.
class ChairInfo : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  engine::Weak<TableInfo> table;
  enum SeatState { FREE = 0, TAKEN = 1, USED = 2 };
  int seatState = FREE;  // used: a server has to clean the table
  // A guest can sit here: there is a table, and nothing else stands on the tile.
  bool isValid() const { return table && !overlaps; }
};
