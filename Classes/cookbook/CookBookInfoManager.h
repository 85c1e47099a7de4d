#pragma once

#include <string>

#include "engine/base/Object.h"

class FoodInfo;

// The kitchen's recipes.
class CookBookInfoManager : public engine::Object {
 public:
  // A recipe of a floor's cook book; none for one that isn't there.
  const FoodInfo* getFoodInfoById(int /*category*/, int /*id*/, int /*floor*/) const { return nullptr; }
  // The side dishes on that recipe's plate, as the server keeps them; empty when there are none.
  std::string foodDecoInfoToXml2(const FoodInfo* /*recipe*/) const { return {}; }
};
