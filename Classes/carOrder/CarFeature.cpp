#include "carOrder/CarOrder.h"
#include "shop/Feature.h"
#include "shop/MyShop.h"

const Feature& carFeature() {
  static constexpr Feature feature{.open = [](MyShop* shop) { shop->add(engine::make<CarOrder>(shop)); }};
  return feature;
}
