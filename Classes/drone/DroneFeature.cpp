#include "drone/Drone.h"
#include "shop/Feature.h"
#include "shop/MyShop.h"

const Feature& droneFeature() {
  static constexpr Feature feature{.open = [](MyShop* shop) { shop->add(engine::make<Drone>(shop)); }};
  return feature;
}
