#include "bikeOrder/BikeOrder.h"
#include "shop/Feature.h"
#include "shop/MyShop.h"

const Feature& bikeFeature() {
  static constexpr Feature feature{.open = [](MyShop* shop) { shop->add(engine::make<BikeOrder>(shop)); }};
  return feature;
}
