/*
 * Puts a chat on the first floor of the player's own restaurant. For going back, closeChat()
 * closes an open panel and returns true, or returns false if there is none.
 */
#include "franchise/FrChat.h"
#include "shop/Feature.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

namespace {

constexpr int ABOVE_MENUS = 12;

void openChat(Shop* firstFloor) {
  if (firstFloor->restaurant->isOwn) firstFloor->addChild(engine::create<FrChat>(), ABOVE_MENUS);
}

bool closeChat() {
  for (const auto& layer : ownFloor()->children()) {
    auto* chat = dynamic_cast<FrChat*>(layer.get());
    if (!chat || !chat->isOpen()) continue;
    chat->closeClicked();
    return true;
  }
  return false;
}

}  // namespace

const Feature& chatFeature() {
  static constexpr Feature feature{.open = openChat, .back = closeChat};
  return feature;
}
