#pragma once

#include "common/QtEffect.h"

// Shows a reward over the restaurant: a picture, and for currencies how much of it. It goes by itself.
class CashUp : public QtEffect {
 public:
  // `kind` counts the table in the .cpp file; `value` is the amount, or which one of the kind it is.
  bool init(int kind, int value);
};
