#pragma once

#include "character/CharacterInfo.h"

// A pet that lives in its house.
class PetInfo : public CharacterInfo {
 public:
  PetInfo() : CharacterInfo(KIND_PET) {}
};
