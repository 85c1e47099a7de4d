/*
 * Adds a BikeOrder to the shop when the feature is opened.
 */
#include "bikeOrder/BikeOrder.h"
#include "shop/Feature.h"
#include "shop/Shop.h"

const Feature& bikeFeature() {
  static constexpr Feature feature{.open = [](Shop* shop) { shop->add(engine::make<BikeOrder>(shop)); }};
  return feature;
}
