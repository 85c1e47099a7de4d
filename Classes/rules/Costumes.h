#pragma once

#include <cstdint>

// Clothes that belong together.
namespace rules {

// By the numbers that the server knows them by. The last three are the seasons'.
enum CostumeSet { NO_SET = 0, GHOST_SET = 3, XMAS_SET = 4, SUMMER_SET = 5 };

constexpr int costumeSet(std::int64_t bust, std::int64_t hair, std::int64_t accessory) {
  if (bust == 7 && accessory == 8) return 1;
  if (bust == 8 && accessory == 9) return 2;
  if (bust == 100 && (hair == 100 || accessory == 100)) return GHOST_SET;
  if (bust == 300 && accessory == 300) return XMAS_SET;
  if (bust == 3 && accessory == 10) return SUMMER_SET;
  return NO_SET;
}

}  // namespace rules
