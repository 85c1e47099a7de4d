#pragma once

#include "common/QtLayer.h"
#include "engine/input/Button.h"

namespace engine {
class Layer;
}

// Sells a boost: for two hours a chef cooks four times as fast.
class BoostPopup : public QtLayer {
 public:
  // The screen that opened it hears how the player pays: 1 for one of viroru, coupons and diamonds, 0 for the
  // others. The popup has closed by then.
  bool init(engine::Callback<int, int, int> chosen);
  // The player's coupons; also after some were bought.
  void drawCouponNumber();
  void backKeyClicked() override { close(); }

 private:
  enum Payment { CASH = 0, COUPON = 1, DIAMOND = 2 };

  void cashClicked(engine::Object* sender, engine::ButtonEvent event);
  void couponClicked(engine::Object* sender, engine::ButtonEvent event);
  void diamondClicked(engine::Object* sender, engine::ButtonEvent event);
  void closeClicked(engine::Object* sender, engine::ButtonEvent event);
  void ask(Payment payment);
  void boost();

  engine::Callback<int, int, int> m_chosen;
  engine::Weak<engine::Layer> m_layerCouponNumber;
  // What the popup shows, also when the sale ends meanwhile.
  struct {
    int cash = 0, coupon = 0, diamond = 0;
  } m_price;
  Payment m_payment = CASH;
};
