#pragma once

#include <array>

#include "foodStore/FoodStoreShelfInfo.h"
#include "rules/Ingredients.h"
#include "shop/MapThing.h"

// The ingredient store beside the restaurant. What lies on its shelves is the FoodStoreManager's.
class FoodStore : public MapThing {
 public:
  FoodStore();

  int skin = 0;  // the one it wears, see challenge/SkinInfo.h

  FoodStoreShelfInfo* getShelfInfo(int shelf) const;  // none for other numbers
  bool checkUpgradeCompleted() const;                 // no shelf can get any better

 private:
  std::array<engine::Ref<FoodStoreShelfInfo>, rules::SHELVES> m_shelves;
};
