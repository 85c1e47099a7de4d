#pragma once

#include "common/Popup.h"
#include "fooddeco/FoodDecoItemInfo.h"

class FoodDecoUpgrade;

// What a side dish on a plate can become: the next grade for gold, or the best one for viroru. One that lies
// in the storage takes its place for nothing.
class FoodDecoUpgradePopup : public Popup {
 public:
  bool init(FoodDecoUpgrade* screen, FoodDecoItemInfo* dish);

 private:
  // The names of an offer's nodes.
  struct Side {
    const char *label, *stored, *icon, *button;
  };
  static const Side GOLD, VIRORU;
  void drawOffer(const Side& side, const FoodDecoItemInfo& better) const;

  void goldClicked() { ask(m_next); }
  void cashClicked() { ask(m_best); }
  void ask(FoodDecoItemInfo* better);
  void upgrade();

  engine::Weak<FoodDecoUpgrade> m_screen;
  engine::Ref<FoodDecoItemInfo> m_dish;
  engine::Ref<FoodDecoItemInfo> m_next, m_best;
  engine::Ref<FoodDecoItemInfo> m_asked;  // which of them
};
