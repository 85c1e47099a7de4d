#pragma once

#include <cstdint>

#include "Classes/rules/Restaurant.h"

// What makes a restaurant known, beside what the data files say.
namespace rules {

// For the food storage's skill, by its level.
constexpr std::int64_t reputationOfStorageSkill(std::int64_t level) {
  return level < 1 || level > FOOD_STORAGE_SKILLS ? 0
                                                  : (level - 1) * (level - 2) / 2 * 100 + 200 * level - 100;
}

}  // namespace rules
