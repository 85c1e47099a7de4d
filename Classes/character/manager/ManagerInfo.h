#pragma once

#include "character/MovingCharacter.h"

// The manager of the second floor.
class ManagerInfo : public MovingCharacter {
 public:
  ManagerInfo() : MovingCharacter(KIND_MANAGER) {}
};
