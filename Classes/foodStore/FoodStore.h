#pragma once

#include <array>

#include "foodStore/FoodStoreShelfInfo.h"
#include "shop/MapThing.h"

// The ingredient store beside the restaurant.
class FoodStore : public MapThing {
 public:
  FoodStore() : MapThing(FrameOrder::STORE_SHELF, TouchOrder::STORE) {}

  static constexpr int SHELVES = 5;

  int skin = 0;  // the one it wears, see challenge/SkinInfo.h

  FoodStoreShelfInfo* getShelfInfo(int shelf) {
    return shelf >= 0 && shelf < SHELVES ? &m_shelves[shelf] : nullptr;
  }

 private:
  std::array<FoodStoreShelfInfo, SHELVES> m_shelves;
};
