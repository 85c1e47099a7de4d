#pragma once

#include <algorithm>
#include <cstdint>

#include "Classes/rules/Grades.h"
#include "Classes/rules/Upgrades.h"

// Vehicles that take dishes to customers.
namespace rules {

// The boat's levels aside, each has so many.
inline constexpr int VEHICLE_LEVELS = 6;

// What a delivery finds on the way is worth so many times the least.
constexpr int mostLuck(std::int64_t playerLevel) {
  return playerLevel < 10 ? 1 : static_cast<int>(std::min<std::int64_t>(playerLevel / 10 + 1, 10));
}

inline constexpr int EXP_OF_LUCK = 10;
constexpr int viroruOfLuck(int luck) {
  return (luck + 1) / 2;
}

// --- The bike: a wait that the server sets, and 20 minutes less with each level

constexpr std::int64_t bikeSeconds(std::int64_t wait, std::int64_t level) {
  return wait - 1200 * (level - 1);
}
inline constexpr Tier TIER_FOR_BIKE = Tier::SILVER;
inline constexpr LevelPrice BIKE_PRICES[VEHICLE_LEVELS] = {
    {.gold = 10'000, .exp = 32, .reputation = 16},      {.gold = 100'000, .exp = 100, .reputation = 50},
    {.gold = 500'000, .exp = 224, .reputation = 112},   {.gold = 1'000'000, .exp = 316, .reputation = 158},
    {.gold = 5'000'000, .exp = 708, .reputation = 354}, {.gold = 10'000'000, .exp = 1000, .reputation = 500},
};
inline constexpr int BIKE_DISHES = 3;
inline constexpr int BIKE_CUSTOMERS = 11;
// How many portions of a dish an order asks for, when one cooking gives so many.
constexpr std::int64_t bikeOrder(std::int64_t portions, std::int64_t level) {
  return std::max<std::int64_t>(portions / 10, 12) * (level + 2);
}
// A chef's recipes of which one is ordered, from the first.
constexpr int bikeRecipes(int chefLevel) {
  return std::min(chefLevel, 6) + 2;
}
inline constexpr int LEAST_BIKE_GOLD = 1000;

// --- What the player packs: each box has room for so many portions of one dish, and customers take turns

inline constexpr int PACKED_CUSTOMERS = 9;

// --- The electric car: it needs a cafe with so many chefs, and so good a result of its test

inline constexpr int CHEFS_FOR_CAR = 3;
inline constexpr int SCORE_FOR_CAR = 700;
inline constexpr LevelPrice CAR_PRICES[VEHICLE_LEVELS] = {
    {.gold = 1'000'000, .exp = 316, .reputation = 158},
    {.gold = 2'000'000, .exp = 448, .reputation = 224},
    {.gold = 3'000'000, .exp = 548, .reputation = 274},
    {.gold = 5'000'000, .exp = 708, .reputation = 354},
    {.gold = 10'000'000, .exp = 1000, .reputation = 500},
    {.gold = 20'000'000, .exp = 1414, .reputation = 707},
};
inline constexpr int CAR_BOXES = 3;
constexpr int carRoom(int level) {
  return level * 20 + 80;
}
constexpr std::int64_t carSeconds(std::int64_t level) {
  return 15'600 - 1200 * level;
}
constexpr int carExp(int level) {
  return carRoom(level) * 3 / 10;
}

// --- The drone

inline constexpr Tier TIER_FOR_DRONE = Tier::STAR;
inline constexpr int DRONE_BOXES = 4;
constexpr int droneRoom(int level) {
  return level * 100 + 200;
}
// Each day so many of its parts of each kind are sold for gold.
inline constexpr int DRONE_PARTS_A_DAY = 5;
inline constexpr int DRONE_PART_GOLD = 300'000;

}  // namespace rules
