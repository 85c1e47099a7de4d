#pragma once

#include <algorithm>
#include <cstdint>

// Vehicles that take dishes to customers.
namespace rules {

// The boat's levels aside, each has so many.
inline constexpr int VEHICLE_LEVELS = 6;

// --- The bike: a wait that the server sets, and 20 minutes less with each level

constexpr std::int64_t bikeSeconds(std::int64_t wait, std::int64_t level) {
  return wait - 1200 * (level - 1);
}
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
// What the rider finds on the way is worth so many times the least.
constexpr int mostBikeLuck(std::int64_t playerLevel) {
  return playerLevel < 10 ? 1 : static_cast<int>(std::min<std::int64_t>(playerLevel / 10 + 1, 10));
}
inline constexpr int LEAST_BIKE_EXP = 10;
inline constexpr int LEAST_BIKE_GOLD = 1000;

}  // namespace rules
