#pragma once

#include "collection/CollectionShop.h"

class AmountPicker;

// The player sells a magic thing for viroru. Who has several of it says first how many.
void offerMagic(CollectionShop* shop, rules::Good good);

class SellPotionPopup : public Popup {
 public:
  bool init(CollectionShop* shop, rules::Good good);

 private:
  void confirmClicked();
  void onSellPotionCompleted();
  void drawCnt();

  engine::Weak<CollectionShop> m_shop;
  rules::Good m_good = rules::NOTHING;
  engine::Weak<AmountPicker> m_amount;
};
