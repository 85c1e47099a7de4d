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
  // A guest can sit here: there is a table and a way, and nothing else stands on the tile.
  bool isValid() const { return table && !overlaps && !noPath; }

  // Turns it to a table beside it.
  void setDirection();
  // The one that it faces.
  void findTable(const Shop& shop);
  void resetPosition() override;
  void movePosition(engine::Vec2 point) override;

 protected:
  int nextDirection() const override { return (direction + 1) % 4; }
  bool isMirrored() const override { return direction == 1 || direction == 3; }
  bool isSeenFromBehind() const override { return direction == 1 || direction == 2; }
  std::string backLayout() const override { return layoutWith("01.ccbi", 7); }
};
