#include "deco/Furnishing.h"
#include "shop/Feature.h"
#include "shop/Restaurant.h"

const Feature& decoFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "relocateClicked",
       .pressed = [] { ownRestaurant()->enter<Furnishing>(); },
       .inGradeTest = false},
  };
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}
