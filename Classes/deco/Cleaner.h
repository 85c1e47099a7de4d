#pragma once

#include "deco/CountingItem.h"

// The cleaning robot. It tells how many piles lie on its floor, and a tap on its balloon clears all of them.
class Cleaner : public CountingItem {
 public:
  using CountingItem::CountingItem;

 protected:
  Count count() const override;
  void balloonClicked() override;
};
