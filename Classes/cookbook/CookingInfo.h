#pragma once

#include "cookbook/Cooking.h"

// What an oven cooks. The dish is carried away whole.
class CookingInfo : public Cooking {
 public:
  int chefId = 0;    // the oven's
  int category = 0;  // the recipe's

  // Viroru for finishing it now, with so many seconds left.
  int getInstant(int secondsLeft) const;
  // Experience for serving it.
  int getExp() const;
};
