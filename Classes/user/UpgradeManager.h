#pragma once

#include <string>

#include "network/QtHttpClient.h"

// What has levels. Floor 2 is the cafe above the restaurant. `upgrade` and `upgradeComplete` raise all but
// those with a request of their own.
enum UpgradeCategory {
  // what                            itemId
  UPGRADE_CHEF = 0,             // the chef's id
  UPGRADE_FLOOR_ITEM = 1,       // 0 the lottery machine, 1 the food storage
  UPGRADE_CASHIER = 2,          // the cashier's id
  UPGRADE_SERVER = 3,           // the server's id
  UPGRADE_BOAT = 5,             // 0; boat and dock
  UPGRADE_BIKE = 6,             // 0; by upgradeBike
  UPGRADE_FOOD_TRUCK = 7,       // 0; repair and level
  UPGRADE_FRANCHISE_SHOP = 8,   // 0; repair
  UPGRADE_DRONE = 9,            // 0; by upgradeDrone
  UPGRADE_CAR = 10,             // 0; by upgradeCar
  UPGRADE_FOOD_BANK = 15,       // 0
  UPGRADE_STAIR = 20,           // 0; repair
  UPGRADE_CAFE_CHEF = 21,       // the chef's id
  UPGRADE_CAFE_CASHIER = 22,    // the cashier's id
  UPGRADE_MANAGER = 23,         // the manager's id to start, 0 to finish
  UPGRADE_FOOD_STORE = 24,      // the shelf; needs no finishing
  UPGRADE_PANTRY = 25,          // 0
  UPGRADE_CAFE_FLOOR_ITEM = 26  // 1 the cafe's food storage
};

// Whether the next level takes its time. The others are reached at once.
constexpr bool isTimed(int category) {
  return category != UPGRADE_BIKE && category != UPGRADE_CAR && category != UPGRADE_DRONE &&
         category != UPGRADE_FOOD_STORE;
}

// Starts and finishes upgrades, for Upgradable, and buys boosts.
class UpgradeManager : public QtHttpClient {
 public:
  Request* upgradeBike();
  Request* upgradeCar();
  Request* upgradeDrone();
  Request* upgrade(int category, int itemId);
  // When the time is up, or before it for viroru or a magic book.
  Request* upgradeComplete(int category, int itemId, int cash, int book);

  // A boost is paid with one of the three: 1 for the currency chosen, 0 for the others.
  Request* boost(int chefId, const std::string& chefName, int cash, int coupon, int diamond, int floor);
  // For a time of the caller's choice; this server doesn't sell it.
  Request* boost2(int chefId, const std::string& chefName, int cash, int coupon, int diamond, int time);
  Request* truckBoost(int cash, int coupon, int diamond);
};
