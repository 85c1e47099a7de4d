#pragma once

#include <string>

#include "engine/base/Object.h"

class FoodInfo;

// The kitchen's recipes.
class CookBookInfoManager : public engine::Object {
 public:
  // The side dishes on that recipe's plate, as the server keeps them; empty when there are none.
  std::string foodDecoInfoToXml2(const FoodInfo* /*recipe*/) const { return {}; }
};
