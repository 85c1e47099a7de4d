#pragma once

#include <string>

#include "engine/base/Object.h"

// Cooked dishes in the food storage.
class FoodStorageManager : public engine::Object {
 public:
  void Init();
  // That floor's dishes; empty when there are none.
  std::string foodStorageInfoToXml2(int floor) const;
  // Portions of a dish; `minusFoodStorage` takes that many out.
  int getQuantity(int /*category*/, int /*foodId*/, int /*floor*/) const { return 0; }
  bool minusFoodStorage(int /*category*/, int /*foodId*/, int /*n*/, int /*floor*/) { return false; }
};
