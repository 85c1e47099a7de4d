#pragma once

#include "deco/ItemInfo.h"

// A tile that lies on the floor, under the furniture. The one with item id 0 is the entrance.
class FloorTile : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  bool isDoor() const { return itemId == 0; }
  void block() override;
  void unblock() override;

 protected:
  int sortIndex() const override;
};
