#include "character/pet/DogPlate.h"
#include "character/pet/PetsOutside.h"
#include "shop/Feature.h"
#include "shop/MyShop.h"

const Feature& petFeature() {
  static constexpr Feature feature{.open = [](MyShop* shop) {
    shop->add(engine::make<DogPlate>(shop));
    shop->add(engine::make<PetsOutside>(shop));
  }};
  return feature;
}
