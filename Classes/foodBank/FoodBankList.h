#pragma once

#include "common/QtScroll.h"
#include "foodBank/FoodBankManager.h"

class FoodBank;

// The food bank's level, and the six places to which the player donates dishes.
class FoodBankList : public QtScroll {
 public:
  bool init(FoodBank* bank);

  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

  // The player chooses what that place gets.
  void donateClicked(int place);

 private:
  void drawLevel();
  void donateFood(const FoodInfo* food);
  void donateFoodCompleted();
  void infoClicked();

  engine::Ref<FoodBank> m_bank;
  Donation m_donation;
};
