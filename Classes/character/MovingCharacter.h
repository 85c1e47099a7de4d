#pragma once

#include "character/CharacterInfo.h"

// Somebody who walks the grid.
class MovingCharacter : public CharacterInfo {
 public:
  using CharacterInfo::CharacterInfo;
};
