#include "Kelpmoor.h"
#include "deco/Furnishing.h"
#include "shop/Feature.h"
#include "shop/MyShop.h"

const Feature& decoFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "relocateClicked",
       .pressed = [] { m_kelpmoor->myShop->enter<Furnishing>(); },
       .inGradeTest = false},
  };
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}
