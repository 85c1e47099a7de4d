#include "foodStore/FoodStore.h"
#include "shop/Feature.h"
#include "shop/MyShop.h"

const Feature& foodStoreFeature() {
  static constexpr Feature feature{.open = [](MyShop* shop) { shop->add(engine::make<FoodStore>(shop)); }};
  return feature;
}
