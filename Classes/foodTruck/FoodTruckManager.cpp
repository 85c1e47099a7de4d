/*
 * Holds the table of truck levels, tells whether the player still lacks parts for the levels to
 * come, and sends the purchase of a single part. Init has to run first, since the look-ups find no
 * level in an empty table.
 */
#include "foodTruck/FoodTruckManager.h"

#include "foodTruck/FoodTruck.h"
#include "network/RequestFields.h"
#include "rules/Levels.h"
#include "shop/DataFile.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserInfo.h"

// --- Levels ---

bool FoodTruckManager::Init() {
  const DataFile file("etc/food_truck_upgrade_info.xml");
  using Level = FoodTruckUpgradeInfo;
  m_levels = readRows<Level>(file.child("foodTruckUpgradeInfo"), "upgrade",
                             {{"level", &Level::level},
                              {"gold", &Level::gold},
                              {"upgradeTime", &Level::upgradeTime},
                              {"exp", &Level::exp},
                              {"sp", &Level::sp},
                              {"item", &Level::item}});
  // Done once here, so whoever reads a level's exp later gets the converted value and must not
  // convert it again.
  for (Level& level : m_levels) level.exp = rules::expOfPurchase(level.exp);
  return file.isReadable();
}

// The level is the position in the table, so the rows must stand in order from level 0 without
// gaps. Null past the end is what stops the loop in checkItemCnt.
const FoodTruckUpgradeInfo* FoodTruckManager::getUpgradeInfo(int level) const {
  return level >= 0 && level < std::ssize(m_levels) ? &m_levels[level] : nullptr;
}

// The level that is being built has its parts. That ends when the server has agreed that it is done.
bool FoodTruckManager::checkItemCnt(int kind) const {
  if (kind < 0 || kind >= rules::namesOf(rules::TRUCK_PART).kinds) return false;
  const FoodTruck& truck = *ownFloor()->thing<FoodTruck>();
  int needed = 0;
  // With the truck at level 3 and an upgrade running, the sum starts at step 4. If steps 4 and 5
  // take 6 and 8 parts and no more follow, 14 are needed, and a player with 13 still lacks some.
  for (int level = truck.upgradeLevel + (truck.upgradeEndTime > 0 ? 1 : 0); getUpgradeInfo(level); ++level)
    needed += getUpgradeInfo(level)->item;
  return ownRestaurant()->owner->getTruckItem(kind) < needed;
}

// --- Parts ---

Request* FoodTruckManager::buyFoodTruckItem(int kind, bool withScroll) {
  return sendSigned(6059, RequestFields().user().add("itemId", kind).add("scroll", withScroll ? 1 : 0));
}
