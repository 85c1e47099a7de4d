#pragma once

#include <string>

#include "engine/base/Object.h"

class InteriorInfo;
class Shop;

// The static catalogue, and the texts that carry the restaurant's state.
class ShopInfoManager : public engine::Object {
 public:
  // Loads every table; false at the first that fails, with its message in the UserManager's error text.
  bool Init();
  // The restaurant grade that this many points reach.
  int getGrade(int points) const;

  // What one piece of that decoration brings when it is sold, and the first version of the app that knows it;
  // 0 for one that isn't in the catalogue.
  int getGoldSell(const InteriorInfo& item) const;
  int getVersion(const InteriorInfo& item) const;

  // The texts in which the server keeps a restaurant, as plain XML; empty when there is nothing to tell. The
  // dishes on the floor's food tables, its layout, its staff.
  std::string foodInfoToXml2(const Shop* shop) const;
  std::string decoInfoToXml2(const Shop* shop) const;
  std::string chefInfoToXml2(const Shop* shop) const;
  std::string cashierInfoToXml2(const Shop* shop) const;
  std::string serverInfoToXml2(const Shop* shop) const;
  std::string managerInfoToXml2() const;
};
