/*
 * Adds the pet plate to a shop when it is the player's own, and the pets outside to every shop.
 */
#include "character/pet/DogPlate.h"
#include "character/pet/PetsOutside.h"
#include "shop/Feature.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

const Feature& petFeature() {
  static constexpr Feature feature{.open = [](Shop* shop) {
    if (shop->restaurant->isOwn) shop->add(engine::make<DogPlate>(shop));
    shop->add(engine::make<PetsOutside>(shop));
  }};
  return feature;
}
