#include "cafe/Stair.h"
#include "shop/Feature.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"

const Feature& cafeFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "floorClicked", .pressed = [] { ownFloor()->thing<Stair>()->stairClicked(); }}};
  static constexpr Feature feature{.buttons = buttons,
                                   .open = [](MyShop* shop) { shop->add(engine::make<Stair>(shop)); }};
  return feature;
}
