#pragma once

#include "Classes/rules/Pets.h"

// What friends do for each other, in game and server.
namespace rules {

// A like costs nothing, so often a day; beyond that it has a price in viroru.
constexpr int likesADay(int roomForFriends) {
  return roomForFriends / 10;
}
inline constexpr int LIKE_PRICE = 5;
inline constexpr int LIKES_FROM_SOCIAL_LEVEL = 3;

// What each act brings who does it, or so much more of something else: with a rabbit, whose level is -1 when
// there is none.
inline constexpr int EXP_OF_ACT = 10;
constexpr int socialExpOfAct(int rabbit, int base = EXP_OF_ACT) {
  return rabbit < 0 ? base : base + base * socialExpOfRabbit(rabbit) / 100;
}

// What the friend's till gives, by its cashier's training. In the clothes of the season there is more.
inline constexpr int TIP_IN_SEASONAL_CLOTHES = 500;
constexpr int tipFromCashier(int level) {
  return 500 + 500 * level;
}

}  // namespace rules
