#pragma once

#include <string>

#include "engine/base/Object.h"

class Shop;

// The static catalogue, and the texts that carry the restaurant's state.
class ShopInfoManager : public engine::Object {
 public:
  // Loads every table; false at the first that fails, with its message in the UserManager's error text.
  bool Init();
  // The restaurant grade that this many points reach.
  int getGrade(int points) const;

  // The dishes on the shop's food tables; empty when there are none.
  std::string foodInfoToXml2(const Shop* shop) const;
};
