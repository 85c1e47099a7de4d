#pragma once

#include "deco/DecoItemCell.h"

// Something that the player has, in the storage or on the floor, so many times at that grade.
class OwnedItemCell : public DecoItemCell {
 public:
  bool init(ItemInfo* item, int count);

 protected:
  void drawFacts() override;

 private:
  int m_count = 0;
};
