/*
 * Gives the shop the function that adds a FoodStore to it.
 */
#include "foodStore/FoodStore.h"
#include "shop/Feature.h"
#include "shop/Shop.h"

const Feature& foodStoreFeature() {
  static constexpr Feature feature{.open = [](Shop* shop) { shop->add(engine::make<FoodStore>(shop)); }};
  return feature;
}
