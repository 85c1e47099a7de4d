#pragma once

#include <cstdint>

#include "Classes/rules/Goods.h"
#include "Classes/rules/Grades.h"

// What the whales beside the restaurant take and bring. The baby orders a dish twice a day, its parents have
// a gift a day, as often as was paid for.
namespace rules {

enum WhaleKind { BABY_WHALE, DADDY_WHALE, MOMMY_WHALE };

// From one meal to the next, or from one gift to the next; in seconds.
constexpr std::int64_t waitOfWhale(int kind) {
  return kind == BABY_WHALE ? 41'400 : 82'800;
}

// --- The baby

inline constexpr Tier TIER_FOR_BABY_WHALE = Tier::CRYSTAL;
// What it gives for a meal, besides the dishes' price, at a level that counts from 0. Luck adds half of the
// experience or all of it.
constexpr int expOfWhale(int level) {
  return 100 + 20 * level;
}
constexpr int couponChanceOfWhale(int level) {  // percent
  return 25 + 5 * level;
}

// --- Its parents

inline constexpr int GIFTS_OF_WHALE = 30;  // for each time that one is paid for
constexpr int couponsWithWhale(int kind) {
  return 15 * kind;
}
// For each member of the buyer's club.
constexpr int diamondsForClub(int kind) {
  return 3 * kind;
}
// More room for good: in each slot of the food storage, and for ingredients.
constexpr int slotCapacityWithWhale(int kind) {
  return 500 * kind;
}
constexpr int pantryCapacityWithWhale(int kind) {
  return 5 * kind;
}
constexpr Amount giftOfWhale(int kind, bool asDiamonds) {
  return asDiamonds ? Amount{DIAMOND, 5 * kind} : Amount{VIRORU, 50 * kind};
}

}  // namespace rules
