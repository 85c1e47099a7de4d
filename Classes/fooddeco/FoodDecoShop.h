#pragma once

#include "fooddeco/FoodDecoWindow.h"

// What side dishes can be had: a tap puts one on the plate, where the player settles it.
class FoodDecoShop : public FoodDecoWindow {
 public:
  ~FoodDecoShop() override;
  bool init();
  HandPlace taught() override;

 protected:
  std::vector<DecoEntry> entriesOf(int category, int subCategory) override;
  bool mayOpen(int tab) const override;
  bool mayOpenShelf(int shelf) const override;
};
