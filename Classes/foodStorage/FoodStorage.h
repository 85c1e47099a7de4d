#pragma once

#include "common/QtScroll.h"
#include "deco/FloorAcc.h"

class FoodStorageInfo;

// The food storage's window: a card for each slot, in the player's order. From here dishes go onto a table or
// are thrown away (FoodStorageItemPopup), rests are gathered and filled up (FoodStorageFillUp), and the
// storage gets larger (FoodStorageUpgrade, FoodStorageSkillUp).
//
// Its order is the one in which the server keeps the slots.
class FoodStorage : public QtScroll {
 public:
  static void open(FloorAcc* storage);

  ~FoodStorage() override;
  bool init(FloorAcc* storage);
  void process() override;
  void closeClicked() override;
  HandPlace taught() override;
  // For a dish that is carried to a table: the menus stay away.
  void leave();
  FloorAcc* storage() const { return m_storage; }
  // After something in the storage, or its size, has changed.
  void refreshStorageList();
  // The player wants to know about a slot.
  void slotClicked(FoodStorageInfo* slot);

  // --- The slots, also the empty ones ---
  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

 private:
  void drawTitle();
  void InitStorageList();
  void savePosition();

  void upgradeClicked();
  void skillClicked();
  void skinClicked();
  void fillUpClicked();
  void sortQtyClicked();
  void sortPriceClicked();
  void sortFoodClicked();
  void sortBy(int order);

  engine::Ref<FloorAcc> m_storage;
  int m_level = 0;  // as drawn
};
