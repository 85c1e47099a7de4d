#pragma once

#include "common/QtEffect.h"
#include "rules/Goods.h"

// Shows a reward over the restaurant: a picture, and for currencies how much of it. It goes by itself.
class CashUp : public QtEffect {
 public:
  bool init(rules::Good good, int amount);
};
