/*
 * Passes a mode's wish to hide balloons or to end on to the player's own restaurant.
 */
#include "shop/Mode.h"

#include "shop/Restaurant.h"

Mode::~Mode() = default;

void Mode::hideBalloons() const {
  ownRestaurant()->enableBalloons(false);
}

void Mode::leave() {
  if (Restaurant* restaurant = ownRestaurant()) restaurant->leave(this);
}
