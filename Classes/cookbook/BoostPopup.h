#pragma once

#include "common/Popup.h"
#include "cookbook/Stove.h"
#include "engine/base/Listener.h"

// Sells a boost: for two hours somebody cooks four times as fast.
class BoostPopup : public Popup {
 public:
  bool init(IBoosted* cook);
  // The player's coupons; also after some were bought.
  void drawCouponNumber() const;

 private:
  void cashClicked() { paymentClicked(rules::VIRORU); }
  void couponClicked() { paymentClicked(rules::MASTERY_COUPON); }
  void diamondClicked() { paymentClicked(rules::DIAMOND); }
  void paymentClicked(rules::Good currency);
  void finish();
  void drawSale() const;

  engine::Listener<IBoosted> m_cook;
  bool m_isSale = false;  // when it opened
};
