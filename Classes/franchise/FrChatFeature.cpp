#include "franchise/FrChat.h"
#include "shop/Feature.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

namespace {

constexpr int ABOVE_MENUS = 12;

void openChat(Shop* firstFloor) {
  if (firstFloor->restaurant->isOwn) firstFloor->addChild(engine::create<FrChat>(), ABOVE_MENUS);
}

}  // namespace

const Feature& chatFeature() {
  static constexpr Feature feature{.open = openChat};
  return feature;
}
