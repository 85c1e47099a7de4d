#pragma once

#include <vector>

#include "deco/ItemInfo.h"

// What stands on the floor as decoration. Three of them have a part to play.
class FloorAcc : public ItemInfo {
 public:
  static constexpr int LOTTERY_MACHINE = 0;
  static constexpr int FOOD_STORAGE = 1;
  static constexpr int PANTRY = 20000;

  using ItemInfo::ItemInfo;

  void block() override;
  void unblock() override;
  // The tiles it stands on, its own first.
  std::vector<Tile> footprint() const;

  // Upgrades: the level counts from 0; times are seconds of the server's clock.
  int upgradeLevel = 0;
  bool upgrading = false;
  int upgradeEndTime = 0;

 protected:
  int sortIndex() const override;

 private:
  void mark(int value);
};
