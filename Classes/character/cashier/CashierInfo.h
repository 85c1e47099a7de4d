#pragma once

#include "character/CharacterInfo.h"

// The cashier of a counter.
class CashierInfo : public CharacterInfo {
 public:
  CashierInfo() : CharacterInfo(KIND_CASHIER) { gender = FEMALE; }
};
