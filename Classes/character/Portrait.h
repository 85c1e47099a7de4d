#pragma once

#include "character/CharacterInfo.h"

// Somebody as a window shows them: they stand in their clothes, look at the player, and blink now and then.
class Portrait : public CharacterInfo {
 public:
  Portrait(const CharacterInfo& who, Shop* onFloor);

  void pose(std::string_view animation);
};
