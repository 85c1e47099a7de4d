/*
 * Provides the feature whose open hook adds a clubhouse to the shop.
 */
#include "franchiseShop/FranchiseShop.h"
#include "shop/Feature.h"
#include "shop/Shop.h"

const Feature& clubBuildingFeature() {
  static constexpr Feature feature{.open = [](Shop* shop) { shop->add(engine::make<FranchiseShop>(shop)); }};
  return feature;
}
