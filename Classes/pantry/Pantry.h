#pragma once

#include "common/QtScroll.h"
#include "deco/FloorAcc.h"

// The pantry's window: a card for each ingredient that is there. From here they are thrown away
// (PantryItemRemove) and the pantry gets larger (PantryUpgrade).
class Pantry : public QtScroll {
 public:
  static void open(FloorAcc* pantry);

  ~Pantry() override;
  bool init(FloorAcc* pantry);
  void process() override;
  void closeClicked() override;
  HandPlace taught() override;
  FloorAcc* pantry() const { return m_pantry; }
  // After something in it, or its size, has changed.
  void refreshPantryList();

  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

 private:
  void drawTitle();
  void drawStorage() const;
  void drawTimer();
  void upgradeClicked();
  void skillClicked();

  engine::Ref<FloorAcc> m_pantry;
  int m_level = 0;     // as drawn
  int m_seconds = -1;  // of its upgrade, as drawn
};
