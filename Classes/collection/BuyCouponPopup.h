#pragma once

#include "collection/CollectionShop.h"

// Sells cooking mastery coupons for a gift card.
class BuyCouponPopup : public Popup {
 public:
  bool init(CollectionShop* shop);

 private:
  void cashClicked();
  void onBuyCouponCompleted();
  void drawCnt() const;

  engine::Weak<CollectionShop> m_shop;
};
