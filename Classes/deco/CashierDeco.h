#pragma once

#include "character/cashier/CashierInfo.h"
#include "deco/ItemInfo.h"

// A cashier's counter, with the cashier who stands behind it. Guests pay on the tile before it.
class CashierDeco : public ItemInfo {
 public:
  explicit CashierDeco(int onFloor);
  CashierDeco(int onFloor, DecoKind ofKind, int id);

  Tile getCashierPos() const { return getBackPos(); }
  void drawItem(Shop* shop) override;
  void resetPosition() override;
  void setItemOpacity(int opacity) override;
  void process() { cashier->process(); }
  std::vector<Tile> footprint() const override { return {getTile(), getBackPos()}; }
  // The same as a touch on the cashier.
  void itemClicked() override { cashier->characterClicked(); }

  engine::Ref<CashierInfo> cashier;

 protected:
  std::string backLayout() const override { return layoutWith("_b.ccbi", 5); }
  bool isSeenFromBehind() const override { return direction == 1 || direction == 2; }
  int nextDirection() const override { return (direction + 1) % 4; }
  bool takesTouches() const override;
};
