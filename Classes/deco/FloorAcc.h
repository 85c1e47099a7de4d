#pragma once

#include <vector>

#include "deco/ItemInfo.h"
#include "user/Upgradable.h"

// What stands on the floor as decoration. Three of them have a part to play.
class FloorAcc : public ItemInfo, public Upgradable {
 public:
  static constexpr int LOTTERY_MACHINE = 0;
  static constexpr int FOOD_STORAGE = 1;
  static constexpr int PANTRY = 20000;

  using ItemInfo::ItemInfo;

  bool hasPart() const { return itemId == LOTTERY_MACHINE || itemId == FOOD_STORAGE || itemId == PANTRY; }
  void block() override;
  void unblock() override;
  // The tiles it stands on, its own first.
  std::vector<Tile> footprint() const;
  // The food storage's balloon, which tells whether a finished dish fits in. There is none yet.
  void setStorageBalloon() {}

 protected:
  int sortIndex() const override;

 private:
  void mark(int value);
};
