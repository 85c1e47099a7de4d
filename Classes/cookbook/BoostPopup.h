#pragma once

#include "common/IShowsOffers.h"
#include "common/Popup.h"
#include "cookbook/Stove.h"
#include "engine/base/Listener.h"

// Sells a boost: for two hours somebody cooks four times as fast.
class BoostPopup : public Popup, public IShowsOffers {
 public:
  bool init(IBoosted* cook);
  void offersChanged() override;
  // The player's coupons; also after some were bought.
  void drawCouponNumber() const;

 private:
  void cashClicked() { paymentClicked(rules::VIRORU); }
  void couponClicked() { paymentClicked(rules::MASTERY_COUPON); }
  void diamondClicked() { paymentClicked(rules::DIAMOND); }
  void paymentClicked(rules::Good currency);
  void finish();
  void drawOffer();
  void drawSale() const;

  engine::Listener<IBoosted> m_cook;
  bool m_isSale = false;
  engine::Weak<engine::Object> m_question;  // whether it is worth that much
};
