#pragma once

#include "cookbook/BoostPopup.h"

class OvenDeco;

// Part of an oven's cook book: sells the chef's boost, and shows how long it still lasts.
class BoostPanel : public engine::Layer, public IBoosted, LayoutNodes {
 public:
  bool init(OvenDeco* oven);
  void update(float seconds) override;

  Request* boost(int cash, int coupon, int diamond) override;
  void onBoostCompleted() override;

 private:
  void boostClicked();

  engine::Ref<OvenDeco> m_oven;
  int m_secondsLeft = -1;  // as drawn
};
