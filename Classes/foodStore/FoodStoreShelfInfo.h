/*
 * Ties a shelf's number to the level it has as an Upgradable; name, stock and levels are looked up
 * by these two when asked for.
 */
#pragma once

#include "user/Upgradable.h"

// A shelf of the ingredient store.
class FoodStoreShelfInfo : public engine::Object, public Upgradable {
 public:
  explicit FoodStoreShelfInfo(int number) : m_number(number) {}

  int number() const { return m_number; }
  const char* getName() const;
  UpgradeItem getUpgradeItem() const override;
  const UpgradeInfo* getLevelInfo(int level) const override;
  std::vector<rules::Amount> getUpgradePrice() const override;
  void setUpgrade(int delay) override;

 private:
  int m_number;
};
