#pragma once

#include "shop/BubblePopup.h"

class FoodTable;

// The bubble beside a food table: its dish, how much of it is left, and what the player can do with it. It
// goes when the dish is gone.
class FoodTableInfoPopup : public BubblePopup {
 public:
  bool init(FoodTable* table);
  // Each frame.
  void process();

 private:
  void drawCnt();
  void moveClicked(engine::Object* sender, engine::ButtonEvent event);
  void sellFirstClicked(engine::Object* sender, engine::ButtonEvent event);
  void removeClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Ref<FoodTable> m_table;
  engine::Weak<engine::Layer> m_layerCnt;
  int m_portions = -1;  // that it shows
};
