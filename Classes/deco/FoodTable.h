#pragma once

#include "cookbook/FoodInfo.h"
#include "deco/ItemInfo.h"

// Where cooked food waits for guests: one dish at a time, up to the table's capacity.
class FoodTable : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  int getOriginalCapacity() const;
  int getCapacity() const;
  void process() {}

  int foodTableId = 0;  // the number by which the saved dishes find the table
  engine::Ref<FoodInfo> food;
  bool sellFirst = false;
};
