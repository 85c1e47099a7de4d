#pragma once

#include "common/Popup.h"

class FoodStoreShelf;
class FoodStoreShelfInfo;

// Sells a shelf's next level, which is there at once. It takes parts, and sells those that are missing.
class FoodStoreUpgrade : public Popup {
 public:
  bool init(FoodStoreShelf* window, FoodStoreShelfInfo* shelf);
  // Closes when the level is reached.
  void process() override;

 private:
  void drawPartsInfo();
  void goldClicked();
  void buyPartsClicked();

  engine::Weak<FoodStoreShelf> m_window;
  engine::Ref<FoodStoreShelfInfo> m_shelf;
  int m_level = 0;
};
