#pragma once

#include "deco/DecoCell.h"
#include "fooddeco/FoodDecoItemInfo.h"

// A side dish in a list: its picture, its name, what it adds to a dish's price, and what it costs. What a tap
// does is up to the list:
//
//   bool ShelfCell::init(FoodDecoItemInfo* dish) { return FoodDecoCell::init(dish) && …; }
//   void ShelfCell::onButtonClicked() { editor->installItem(dish(), FoodDeco::FROM_SHOP); }
//
// Its layout, cooking/decofood_item, also has the choice that the storage offers, hidden.
class FoodDecoCell : public DecoCell {
 public:
  // One of the catalogue, or one that lies on a plate.
  bool init(FoodDecoItemInfo* dish);
  FoodDecoItemInfo& dish() const { return *m_dish; }

  // How many of it lie in the storage, on a badge; also after some came or went. Without this call there is
  // no badge.
  void drawStorage() const;

 protected:
  // All of it, after it has become another side dish.
  void drawDecoInfo() const;

 private:
  engine::Ref<FoodDecoItemInfo> m_dish;
};
