#include "foodStore/FoodStore.h"

#include <algorithm>

FoodStore::FoodStore() : MapThing(FrameOrder::STORE_SHELF, TouchOrder::STORE) {
  for (int shelf = 0; shelf < rules::SHELVES; ++shelf)
    m_shelves[shelf] = engine::make<FoodStoreShelfInfo>(shelf);
}

FoodStoreShelfInfo* FoodStore::getShelfInfo(int shelf) const {
  return shelf >= 0 && shelf < rules::SHELVES ? m_shelves[shelf].get() : nullptr;
}

bool FoodStore::checkUpgradeCompleted() const {
  return std::ranges::none_of(
      m_shelves, [](const auto& shelf) { return shelf->getLevelInfo(shelf->upgradeLevel + 1) != nullptr; });
}
