#pragma once

#include <cstdint>

// Floor accessories with a part to play: they come with the floor and never leave it.
namespace rules {

inline constexpr int LOTTERY_MACHINE = 0;
inline constexpr int FOOD_STORAGE = 1;
inline constexpr int PANTRY = 20000;

constexpr bool isMachine(std::int64_t floorAccessory) {
  return floorAccessory == LOTTERY_MACHINE || floorAccessory == FOOD_STORAGE || floorAccessory == PANTRY;
}

}  // namespace rules
