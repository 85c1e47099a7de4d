#pragma once

#include "character/cashier/CashierInfo.h"

// A cashier's counter, with the cashier who stands behind it.
class CashierDeco : public engine::Object {
 public:
  engine::Ref<CashierInfo> cashier = engine::make<CashierInfo>();
};
