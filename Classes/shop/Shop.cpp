/*
 * Keeps the lists of one floor and answers where it stands in its restaurant. Which floor is
 * shown, and what the other one is, is asked of the restaurant that both share, so they give the
 * same answer. Until a floor has a restaurant, these questions get 0, false or none, while
 * setFloor() needs one.
 */
#include "shop/Shop.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "character/guest/GuestInfo.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "common/QtUtil.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/Cleaner.h"
#include "deco/FloorAcc.h"
#include "deco/FloorTile.h"
#include "deco/FoodTable.h"
#include "deco/OuterWallAccInfo.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "deco/SocialOvenDeco.h"
#include "deco/TogoTable.h"
#include "deco/WallAccInfo.h"
#include "effect/GoldInfo.h"
#include "effect/NumberInfo.h"
#include "effect/TextInfo.h"
#include "shop/Light.h"
#include "shop/MapThing.h"
#include "shop/Restaurant.h"
#include "treasure/Treasure.h"
#include "treasure/TreasureManager.h"

Shop::Shop() : m_treasureManager(engine::make<TreasureManager>()) {}

Shop::~Shop() {
  // Skipped when the root object is gone.
  if (m_kelpmoor) m_kelpmoor->removeUnusedTextures();
}

bool Shop::init() {
  return QtLayer::init();
}

// Empties what the layout placed; `things`, the guests and the staff stay in their lists.
void Shop::removePlaced() {
  ovenList.clear();
  wallAccList.clear();
  outerWallAccList.clear();
  floorTileList.clear();
  petHouseList.clear();
  floorAccList.clear();
  cleanerList.clear();
  togoTableList.clear();
  tableList.clear();
  foodTableList.clear();
  chairList.clear();
  cashierList.clear();
  socialOven = nullptr;
  unknownThings.clear();
  // What was removed lives on to the end of the frame, and a new floor may be read before.
  lotteryMachine = foodStorage = pantry = nullptr;
  m_doorTile = nullptr;
  m_madeDoorTile = nullptr;
}

void Shop::add(MapThing* thing) {
  // Behind those of equal order, so that they keep the order of their coming: a 2 added to 1, 2, 3
  // lands just before the 3.
  const auto place = std::ranges::upper_bound(things, thing->frameOrder, {},
                                              [](const auto& one) { return one->frameOrder; });
  things.emplace(place, thing);
}

void Shop::setShopLayer(engine::Layer* layer) {
  m_shopLayer = layer;
}

engine::Layer* Shop::shopLayer() const {
  return m_shopLayer;
}

int Shop::number() const {
  // Also 0 for a floor that no restaurant has taken in yet: it counts as the second only after
  // Restaurant::setFloor().
  return restaurant && restaurant->floor(1) == this ? 1 : 0;
}

bool Shop::isShown() const {
  return restaurant && restaurant->isInFront() && restaurant->shown() == this;
}

int Shop::getFloor() const {
  return restaurant ? restaurant->shownFloor : 0;
}

void Shop::setFloor(int shown) {
  restaurant->shownFloor = shown;
}

Shop* Shop::getShop() const {
  return restaurant ? restaurant->shown() : nullptr;
}

Shop* Shop::cafe() const {
  return restaurant ? restaurant->floor(1) : nullptr;
}

engine::Node* Shop::getShopLayer(int floor) const {
  // None without a restaurant, without that floor, or before that floor has got its layer.
  const Shop* shop = restaurant ? restaurant->floor(floor) : nullptr;
  return shop ? shop->m_shopLayer.get() : nullptr;
}

void Shop::playOnMap(const std::string& sound) const {
  // The second floor stands in the first one's map, which windows hide.
  const engine::Node* map = getShopLayer(0);
  if (isShown() && map && map->isVisible()) m_kelpmoor->qtUtil->playEffect(sound);
}

void Shop::playBackground() {
  m_kelpmoor->qtUtil->playBackground(isDark() ? "main_night" : "main_day", true);
}
