#pragma once

#include "common/Popup.h"
#include "cookbook/FoodInfo.h"
#include "user/Payment.h"

struct FoodUpgradeInfo;

// Moves a recipe one level up or down: a longer pot makes more portions, a shorter one is ready sooner. Each
// step takes cooking-mastery coupons and one of three currencies.
class FoodUpgrade : public Popup {
 public:
  // `changed` hears of each step.
  bool init(FoodInfo* food, engine::Callback<> changed);
  // The player's coupons; also after some were bought.
  void drawCouponNumber();

 private:
  void drawDish() const;
  // The recipe as it is, and where both ways lead.
  void drawFoodInfo();
  void drawLevel(int x, int y, int sec, int portions) const;
  void drawCheck();
  const FoodUpgradeInfo* target() const { return m_isUpgrade ? m_up : m_down; }

  void upgradeClicked() { choose(true); }
  void downgradeClicked() { choose(false); }
  void choose(bool isUpgrade);
  void diamondClicked() { ask(rules::DIAMOND); }
  void cashClicked() { ask(rules::VIRORU); }
  void goldClicked() { ask(rules::GOLD); }
  void ask(rules::Good payment);
  void onUpgradeFoodCompleted();

  engine::Ref<FoodInfo> m_food;
  engine::Callback<> m_changed;
  // Rows of the catalogue; none where the way ends.
  const FoodUpgradeInfo *m_up = nullptr, *m_down = nullptr;
  bool m_isUpgrade = true;
  const FoodUpgradeInfo* m_bought = nullptr;  // which the player has agreed to pay for
};
