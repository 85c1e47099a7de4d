#pragma once

#include <array>

#include "engine/node/Scene.h"
#include "foodStore/FoodStoreShelfInfo.h"

// The ingredient store beside the restaurant.
class FoodStore : public engine::Layer {
 public:
  static constexpr int SHELVES = 5;

  FoodStoreShelfInfo* getShelfInfo(int shelf) {
    return shelf >= 0 && shelf < SHELVES ? &m_shelves[shelf] : nullptr;
  }

 private:
  std::array<FoodStoreShelfInfo, SHELVES> m_shelves;
};
