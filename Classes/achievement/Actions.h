#pragma once

// What the player does that counts for something: achievements, daily quests, missions of the season. Which,
// says the table in the .cpp file.
//
// A feature names the action in its request (RequestFields::challenge), and counts it when the server has
// agreed.
enum class Action {
  // In the kitchen. These, down to the best reputation, count for each floor by itself.
  COOK,
  MASTER_RECIPE,  // its last star
  OPEN_RECIPES,   // a chef has learned, or has come
  CLEAR_TREASURE,
  SERVE_TAKEOUT,
  EXPAND_FLOOR,
  RAISE_GRADE,
  RAISE_REPUTATION,  // the best one so far

  OPEN_MASTERS_RECIPE,
  OPEN_SEASONAL_RECIPE,
  DRAW_LOTTERY,
  FEED_WHALE,
  PET_STREET_PET,

  // Deliveries. A bike that leaves is one thing, and one that comes back with the money another.
  SEND_BIKE,
  COLLECT_BIKE,
  SEND_CAR,
  COLLECT_CAR,
  SEND_DRONE,
  COMPLETE_BOAT_ORDER,

  SELL_FROM_TRUCK,
  SELL_AT_SOCIAL_STAND,
  UPGRADE_PANTRY,
  DONATE_TO_FOOD_BANK,
  RAISE_FOOD_BANK,

  TIP_FRIEND,
  LIKE_FRIEND,
  CLAIM_QUEST,
  CLAIM_CLUB_MISSION,
  CLAIM_CLUB_SALES,
  EARN_SEASON_POINTS,
};

struct Done {
  int amount = 1;  // how often, how many dishes, or how high the reputation
  int floor = 0;
  int pet = 0;  // which kind of street pet
};

void count(Action action, const Done& done = {});
// What the season's missions call it; -1: none counts it.
int seasonTypeOf(Action action, int floor = 0);
