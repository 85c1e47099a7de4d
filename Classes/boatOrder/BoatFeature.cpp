#include "boatOrder/BoatOrder.h"
#include "shop/Feature.h"
#include "shop/MyShop.h"

const Feature& boatFeature() {
  static constexpr Feature feature{.open = [](MyShop* shop) { shop->add(engine::make<BoatOrder>(shop)); }};
  return feature;
}
