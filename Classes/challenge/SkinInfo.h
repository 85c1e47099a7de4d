#pragma once

#include <vector>

#include "engine/base/Object.h"

// What can be worn are other looks of a thing: a skin's number is part of its picture's name. Everybody owns
// number 0, the thing's own look.
enum SkinCategory {
  SKIN_STATION = 0,    // by the station's id
  SKIN_PET_HOUSE = 1,  // by the house's id
  SKIN_STORE = 2,      // the ingredient store, whose id is 0
};

// The skins of one thing.
class SkinInfo : public engine::Object {
 public:
  int category = 0;
  int itemId = 0;
  int skinId = 0;            // the one it wears
  std::vector<int> storage;  // those that the player owns

  bool owns(int skin) const;
};
