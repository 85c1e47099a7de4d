#pragma once

// The occasion of a save. The server keeps its number.
enum class SaveReason : int {
  IN_PLAY = 0,  // now and then, and for whatever has no number
  STAFF = 1,    // trained or dressed
  TRUCK_COOKING = 2,
  STAIR = 3,
  STAND_COOKING = 4,
  FURNISHING = 5,
  EXPANSION = 6,
  FRANCHISE_SHOP = 7,
  DRONE_PART = 8,
  LOGOUT = 9,
  DELETION = 10,  // of the account
  PAUSE = 11,
  EXIT = 12,
  PANTRY = 13,
  VISIT_FROM_NOTES = 14,
  VISIT_FROM_NEIGHBOURS = 15,
  LOTTERY = 16,
  BIKE = 17,
  BOAT = 18,
  DOCK = 19,
  CAFE_EXPANSION = 20,
  COOKING = 21,
  INGREDIENTS = 22,
  RECIPE = 23,  // its next level
  CATALOGUE = 24,
  LAYOUT = 25,
  FOOD_BANK = 26,
  SIDE_DISHES = 27,
  SIDE_DISH_UPGRADE = 28,
  FOOD_STORAGE = 29,
  FOOD_STORE = 30,
  FOOD_STORE_SHELF = 31,
  TRUCK_REPAIR = 32,
  TRUCK = 33,
  VISIT_FROM_CLUB_CHAT = 34,
  VISIT_FROM_CLUB_REQUESTS = 35,
  VISIT_FROM_CLUB_MEMBERS = 36,
  DECORATION = 37,  // its next grade
  VISIT_FROM_BLOCKED = 38,
  VISIT_FROM_FRIEND_MAP = 39,
  VISIT_FROM_REQUESTS = 40,
  VISIT_FROM_SEARCH = 41,
  CAR = 43,
  GRADE_TEST = 44,  // before its result
};
