/*
 * Adds a BoatOrder to the shop when the feature is opened.
 */
#include "boatOrder/BoatOrder.h"
#include "shop/Feature.h"
#include "shop/Shop.h"

const Feature& boatFeature() {
  static constexpr Feature feature{.open = [](Shop* shop) { shop->add(engine::make<BoatOrder>(shop)); }};
  return feature;
}
