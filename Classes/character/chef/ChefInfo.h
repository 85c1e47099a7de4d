#pragma once

#include "character/CharacterInfo.h"

// The chef of an oven.
class ChefInfo : public CharacterInfo {
 public:
  ChefInfo() : CharacterInfo(KIND_CHEF) {}
};
