#pragma once

#include <algorithm>

#include "Classes/rules/Pets.h"
#include "Classes/rules/Restaurant.h"
#include "Classes/rules/Whales.h"

// How many dishes find room on food tables and in food storages.
namespace rules {

// --- A food table, in portions of its one dish

// The shop lists the room on one without a star.
constexpr int roomOnTable(int grade, int listed) {
  return std::min(grade > 0 ? 1000 * grade : listed, 6000);
}
constexpr int withCat(int room, int level) {
  return room + room * tableRoomOfCat(level) / 100;
}

// --- A food storage: slots, and portions in each. Its levels list both, and others add to them.

inline constexpr int HELPFUL_CHEF = 6;  // the level of chefs who bring a slot each

constexpr int slotsOfStorage(int listed, int skill, int puppyLevel, int helpfulChefs) {
  return listed + STORAGE_SLOTS_PER_SKILL * skill + storageSlotsOfPuppy(puppyLevel) + helpfulChefs;
}
constexpr int roomInSlot(int listed, int skill, bool daddyWhale, bool mommyWhale) {
  return listed + SLOT_CAPACITY_PER_SKILL * skill + (daddyWhale ? slotCapacityWithWhale(DADDY_WHALE) : 0) +
         (mommyWhale ? slotCapacityWithWhale(MOMMY_WHALE) : 0);
}
// The cafe's has as many slots as its level lists.
constexpr int roomInCafeSlot(int listed, int managerSkill) {
  return listed + CAPACITY_PER_MANAGER_SKILL * managerSkill;
}

}  // namespace rules
