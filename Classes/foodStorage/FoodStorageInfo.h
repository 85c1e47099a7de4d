#pragma once

#include <vector>

#include "engine/base/Object.h"
#include "shop/CatalogueRecords.h"

// A slot of the food storage: portions of one dish. There is none without any.
class FoodStorageInfo : public engine::Object {
 public:
  int category = 0;
  int foodId = 0;
  int idx = 0;  // the dish's place in its cook book
  int count = 0;
};

// A level of the food storage. Slots and their capacity are without what the player's staff, pets and whales
// add.
struct FoodStorageUpgradeInfo : UpgradeInfo {
  int slot = 0;
};

// The dishes that went from an oven into the food storage together.
struct CookingMoveInfo {
  int chefId = 0;
  std::vector<int> foodCnt;  // portions of each
};
