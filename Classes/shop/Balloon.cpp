/*
 * Shows or hides its children at each draw step, as the restaurant wishes; without a restaurant
 * they show.
 */
#include "shop/Balloon.h"

#include "shop/Restaurant.h"

bool Balloon::init() {
  useDrawStep();
  return Layer::init();
}

bool Balloon::init(engine::Node* looks) {
  if (looks) addChild(looks);
  return looks && init();
}

void Balloon::drawStep() {
  const Restaurant* restaurant = shownRestaurant();
  for (const auto& child : children()) child->setVisible(!restaurant || restaurant->showsBalloons());
}
