/*
 * Puts portraits of chefs 0 and 1 side by side, 100 apart. The event type changes nothing in the
 * picture and is kept for whoever asks for it.
 */
#include "event/EventHelp.h"

#include "character/Portrait.h"
#include "character/chef/ChefInfo.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

bool EventHelp::init(int eventType) {
  m_eventType = eventType;
  if (!read("ccb/shop/eventHelp.ccbi")) return false;
  addCharacter(0, {240, 295});
  addCharacter(1, {340, 295});
  return true;
}

void EventHelp::addCharacter(int chef, engine::Vec2 feet) {
  Shop* floor = ownFloor();
  auto* who = engine::make<ChefInfo>();
  // Shop and id are set before the portrait is made from this chef.
  who->shop = floor;
  who->setId(chef);
  auto* portrait = engine::make<Portrait>(*who, floor);
  node("layerChefs")->addChild(portrait);
  portrait->setPosition(feet);
  portrait->pose("stand");
}
