#pragma once

#include "shop/BubblePopup.h"

class FoodTable;

// The bubble beside a food table: its dish, how much of it is left, and what the player can do with it. It
// goes when the dish is gone.
class FoodTableInfoPopup : public BubblePopup {
 public:
  bool init(FoodTable* table);
  void process() override;

 private:
  void drawCnt();
  void moveClicked();
  void sellFirstClicked();
  void removeClicked();

  engine::Ref<FoodTable> m_table;
  int m_portions = -1;  // that it shows
};
