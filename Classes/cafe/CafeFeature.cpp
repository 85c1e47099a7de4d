#include "cafe/Stair.h"
#include "shop/Feature.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

const Feature& cafeFeature() {
  static constexpr MenuButton buttons[] = {{.selector = "floorClicked",
                                            .pressed = [] { ownFloor()->thing<Stair>()->stairClicked(); },
                                            .inTutorial = true}};
  static constexpr Feature feature{.buttons = buttons,
                                   .open = [](Shop* shop) { shop->add(engine::make<Stair>(shop)); }};
  return feature;
}
