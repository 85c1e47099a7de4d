#pragma once

// What has levels, in game and server.
namespace rules {

// As requests and records number it, each with its own items. Floor 2 is the cafe above the restaurant.
enum UpgradeCategory : int {
  // what                            itemId
  UPGRADE_CHEF = 0,             // the chef's id
  UPGRADE_FLOOR_ITEM = 1,       // 0 the lottery machine, 1 the food storage
  UPGRADE_CASHIER = 2,          // the cashier's id
  UPGRADE_SERVER = 3,           // the server's id
  UPGRADE_BOAT = 5,             // 0; boat and dock
  UPGRADE_BIKE = 6,             // 0; by a request of its own
  UPGRADE_FOOD_TRUCK = 7,       // 0; repair and level
  UPGRADE_FRANCHISE_SHOP = 8,   // 0; repair
  UPGRADE_DRONE = 9,            // 0; by a request of its own
  UPGRADE_CAR = 10,             // 0; by a request of its own
  UPGRADE_FOOD_BANK = 15,       // 0
  UPGRADE_STAIR = 20,           // 0; repair
  UPGRADE_CAFE_CHEF = 21,       // the chef's id
  UPGRADE_CAFE_CASHIER = 22,    // the cashier's id
  UPGRADE_MANAGER = 23,         // the manager's id to start, 0 to finish
  UPGRADE_FOOD_STORE = 24,      // the shelf; needs no finishing
  UPGRADE_PANTRY = 25,          // 0
  UPGRADE_CAFE_FLOOR_ITEM = 26  // 1 the cafe's food storage
};

// By floor.
inline constexpr UpgradeCategory UPGRADE_CHEFS[] = {UPGRADE_CHEF, UPGRADE_CAFE_CHEF};
inline constexpr UpgradeCategory UPGRADE_CASHIERS[] = {UPGRADE_CASHIER, UPGRADE_CAFE_CASHIER};

// Whether the next level takes its time. The others are reached at once.
constexpr bool isTimed(int category) {
  return category != UPGRADE_BIKE && category != UPGRADE_CAR && category != UPGRADE_DRONE &&
         category != UPGRADE_FOOD_STORE;
}

// What reaching a level takes and gives, of what has no data file of its own.
struct LevelPrice {
  int gold = 0;
  int minutes = 0;  // until it is reached
  int parts = 0;    // of each kind
  int exp = 0, reputation = 0;
};

}  // namespace rules
