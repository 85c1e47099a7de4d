/*
 * Adds the electric car to a shop when the feature is opened.
 */
#include "carOrder/CarOrder.h"
#include "shop/Feature.h"
#include "shop/Shop.h"

const Feature& carFeature() {
  static constexpr Feature feature{.open = [](Shop* shop) { shop->add(engine::make<CarOrder>(shop)); }};
  return feature;
}
