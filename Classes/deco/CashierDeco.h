#pragma once

#include "character/cashier/CashierInfo.h"
#include "deco/ItemInfo.h"

// A cashier's counter, with the cashier who stands behind it.
class CashierDeco : public ItemInfo {
 public:
  explicit CashierDeco(int onFloor);
  CashierDeco(int onFloor, DecoKind ofKind, int id);

  Tile getCashierPos() const;  // the tile where the cashier stands
  Tile getFrontPos() const;    // the tile where guests pay
  void drawItem(Shop* shop) override;
  void process() { cashier->process(); }
  void block() override;
  void unblock() override;

  engine::Ref<CashierInfo> cashier;
};
