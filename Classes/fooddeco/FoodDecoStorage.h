#pragma once

#include "fooddeco/FoodDecoWindow.h"

// The side dishes that the player owns: they go on the plate, are compounded into better ones, or are sold.
class FoodDecoStorage : public FoodDecoWindow {
 public:
  ~FoodDecoStorage() override;
  bool init();

  // The player has chosen that for a kind of them.
  void offerToCompound(FoodDecoItemInfo* dish);
  void offerToSell(FoodDecoItemInfo* dish);
  // Five of that kind become one of the next grade.
  void sidedishCompound(FoodDecoItemInfo* dish);

 protected:
  std::vector<DecoTab> tabs() override;
  std::vector<DecoEntry> entriesOf(int category, int subCategory) override;

 private:
  void compoundClicked();
  void saveAndCompoundAll();
  void compoundAll2();
  void sidedishCompound2();
  void sendCompounds(int count, int category, int subCategory, int id);
  void onCompoundComplete();

  void showSale();
  void askToSell(int count);
  void sidedishSell();
  void sidedishSell2();
  void onSidedishSellCompleted();

  void drawCnt();

  engine::Ref<FoodDecoItemInfo> m_chosenDish;  // to be compounded or sold
  int m_count = 0;                             // so many compounds, or so many to sell
};
