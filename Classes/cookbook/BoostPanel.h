#pragma once

#include "engine/input/Button.h"
#include "engine/node/Scene.h"
#include "engine/node/Sprite.h"

class OvenDeco;
class UpgradeManager;

// Part of an oven's cook book: sells the chef's boost, and shows how long it still lasts.
class BoostPanel : public engine::Layer {
 public:
  BoostPanel();
  ~BoostPanel() override;
  bool init(OvenDeco* oven);
  void update(float seconds) override;

 private:
  void boostClicked(engine::Object* sender, engine::ButtonEvent event);
  // How the player pays: 1 for that currency, 0 for the others.
  void boost(int cash, int coupon, int diamond);
  void onBoostCompleted(bool ok);
  void pay() const;
  void hurryCookings() const;

  engine::Ref<OvenDeco> m_oven;
  engine::Weak<engine::Layer> m_layerBoostCash, m_layerBoostTimer, m_layerBoostTimerNumber;
  engine::Weak<engine::Sprite> m_sprBoostGauge;

  int m_secondsLeft = -1;                        // as drawn
  engine::Ref<UpgradeManager> m_upgradeManager;  // made for the first boost
  // The currency that pays the boost, as in `boost`.
  struct {
    int cash = 0, coupon = 0, diamond = 0;
  } m_payment;
};
