/*
 * Adds a new Drone to a shop when the feature opens.
 */
#include "drone/Drone.h"
#include "shop/Feature.h"
#include "shop/Shop.h"

const Feature& droneFeature() {
  static constexpr Feature feature{.open = [](Shop* shop) { shop->add(engine::make<Drone>(shop)); }};
  return feature;
}
