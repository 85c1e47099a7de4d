#pragma once

#include <array>

#include "common/QtLayer.h"
#include "cookbook/FoodInfo.h"
#include "engine/input/Button.h"

namespace engine {
class Label;
}
struct FoodUpgradeInfo;

// Moves a recipe one level up or down: a longer pot makes more portions, a shorter one is ready sooner. Each
// step takes cooking-mastery coupons and one of three currencies.
class FoodUpgrade : public QtLayer {
 public:
  // `changed` hears of each step.
  bool init(FoodInfo* food, engine::Callback<> changed);
  void backKeyClicked() override { close(); }
  // The player's coupons; also after some were bought.
  void drawCouponNumber();

 private:
  enum Payment { DIAMOND = 0, CASH = 1, GOLD = 2, PAYMENTS = 3 };

  engine::Node* readPopup();
  void drawDish(engine::Node* root) const;
  // The recipe as it is, and where both ways lead.
  void drawFoodInfo();
  void drawLevel(int x, int y, int sec, int portions) const;
  void drawCheck();
  const FoodUpgradeInfo* target() const { return m_isUpgrade ? m_up : m_down; }

  void upgradeClicked(engine::Object* sender, engine::ButtonEvent event);
  void downgradeClicked(engine::Object* sender, engine::ButtonEvent event);
  void diamondClicked(engine::Object* sender, engine::ButtonEvent event);
  void cashClicked(engine::Object* sender, engine::ButtonEvent event);
  void goldClicked(engine::Object* sender, engine::ButtonEvent event);
  void closeClicked(engine::Object* sender, engine::ButtonEvent event);
  void ask(Payment payment);

  void readyForUpgrade();
  void onUpdateShopCompleted(bool ok);
  void upgradeFood();
  void onUpgradeFoodCompleted(bool ok);
  void pay() const;

  engine::Ref<FoodInfo> m_food;
  engine::Callback<> m_changed;
  // Rows of the catalogue; none where the way ends.
  const FoodUpgradeInfo *m_up = nullptr, *m_down = nullptr;
  bool m_isUpgrade = true;
  Payment m_payment = CASH;

  engine::Weak<engine::Layer> m_layerUp, m_layerDown, m_layerNumber, m_layerCost, m_layerCouponNumber;
  engine::Weak<engine::Node> m_sprCheck;
  engine::Weak<engine::Label> m_labelTitle;
  // By payment: its icon and that of the coupons below.
  std::array<engine::Weak<engine::Sprite>, PAYMENTS> m_icons, m_coupons;
};
