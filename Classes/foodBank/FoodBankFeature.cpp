/*
 * Adds a new food bank to a shop when the feature is opened there.
 */
#include "foodBank/FoodBank.h"
#include "shop/Feature.h"
#include "shop/Shop.h"

const Feature& foodBankFeature() {
  static constexpr Feature feature{.open = [](Shop* shop) { shop->add(engine::make<FoodBank>(shop)); }};
  return feature;
}
