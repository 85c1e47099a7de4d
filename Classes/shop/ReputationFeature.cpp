/*
 * Ties two menu buttons to the floor that is shown: one opens its score popup, the other checks
 * its chairs and asks for the alert.
 */
#include "shop/Feature.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopScore.h"

const Feature& reputationFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "spClicked",
       .pressed = [] { openPopup<ShopScore>(ownRestaurant()->shown()); },
       .inGradeTest = false},
      {.selector = "chairsClicked",
       .pressed = [] { ownRestaurant()->shown()->checkChairs(true); },
       .inGradeTest = false},
  };
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}
