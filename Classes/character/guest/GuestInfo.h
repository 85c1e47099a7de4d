#pragma once

#include "character/MovingCharacter.h"

// A guest of the restaurant.
class GuestInfo : public MovingCharacter {
 public:
  GuestInfo() : MovingCharacter(KIND_SERVER) {}
};
