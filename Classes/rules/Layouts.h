#pragma once

#include "Classes/rules/Goods.h"

// Each floor has up to three saved layouts. The first comes with it, the others are bought one after the
// other.
namespace rules {

inline constexpr int LAYOUTS = 3;

// The number counts from 0.
constexpr Amount priceOfLayout(int floor, int number) {
  if (number == 2) return {GIFT_CARD, 10};
  return floor == 0 ? Amount{VIRORU, 500} : Amount{DIAMOND, 100};
}

// The second one needs a floor with all its staff.
struct Staffing {
  int ovens;
  int counters;
  int stands;  // for dishes of friends
  int pets;
};
inline constexpr Staffing STAFFING_FOR_LAYOUTS[] = {{9, 2, 1, 3}, {6, 2, 0, 0}};

constexpr bool isEnough(const Staffing& there, int floor) {
  const Staffing& needed = STAFFING_FOR_LAYOUTS[floor];
  return there.ovens >= needed.ovens && there.counters >= needed.counters && there.stands >= needed.stands &&
         there.pets >= needed.pets;
}

}  // namespace rules
