/*
 * Adds a Stair to each shop for which the feature is opened, and sends the floorClicked button, in
 * tutorials too, on to the stair of the player's own floor.
 */
#include "cafe/Stair.h"
#include "shop/Feature.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

const Feature& cafeFeature() {
  // The cafe's tutorial leads the player up and down.
  static constexpr MenuButton buttons[] = {{.selector = "floorClicked",
                                            .pressed = [] { ownFloor()->thing<Stair>()->stairClicked(); },
                                            .inTutorials = true}};
  static constexpr Feature feature{.buttons = buttons,
                                   .open = [](Shop* shop) { shop->add(engine::make<Stair>(shop)); }};
  return feature;
}
