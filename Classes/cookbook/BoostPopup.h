#pragma once

#include "common/Popup.h"
#include "engine/base/Listener.h"
#include "rules/Goods.h"

class Request;

// Who cooks four times as fast after a boost: a chef, or the food truck.
class IBoosted {
 public:
  virtual ~IBoosted() = default;
  // Asks the server for it: 1 for the currency that pays, 0 for the others.
  virtual Request* boost(int cash, int coupon, int diamond) = 0;
  virtual void onBoostCompleted() = 0;
};

// Sells a boost: for two hours somebody cooks four times as fast.
class BoostPopup : public Popup {
 public:
  bool init(IBoosted* cook);
  // The player's coupons; also after some were bought.
  void drawCouponNumber() const;

 private:
  void cashClicked() { ask(rules::VIRORU); }
  void couponClicked() { ask(rules::MASTERY_COUPON); }
  void diamondClicked() { ask(rules::DIAMOND); }
  void ask(rules::Good currency);
  void finish();
  void drawSale() const;

  engine::Listener<IBoosted> m_cook;
  bool m_isSale = false;  // when it opened
};
