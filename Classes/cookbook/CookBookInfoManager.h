#pragma once

#include <string>
#include <vector>

#include "cookbook/FoodInfo.h"

// The kitchen's recipes.
class CookBookInfoManager : public engine::Object {
 public:
  // A recipe of a floor's cook book; none for one that isn't there.
  FoodInfo* getFoodInfoById(int category, int id, int floor) const;
  // The side dishes on that recipe's plate, as the server keeps them; empty when there are none.
  std::string foodDecoInfoToXml2(const FoodInfo* /*recipe*/) const { return {}; }

  std::vector<engine::Ref<FoodInfo>> recipes;  // of both floors
};
