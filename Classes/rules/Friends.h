#pragma once

#include "Classes/rules/Goods.h"
#include "Classes/rules/Pets.h"

// What friends do for each other, in game and server.
namespace rules {

// A like costs nothing, so often a day; beyond that it has a price in viroru.
constexpr int likesADay(int roomForFriends) {
  return roomForFriends / 10;
}
inline constexpr int LIKE_PRICE = 5;
inline constexpr int LIKES_FROM_SOCIAL_LEVEL = 3;
// So many notes of a guest book can be deleted with one request.
inline constexpr int NOTES_AT_ONCE = 1000;
// Daily quests ask for tips at friends' tills.
inline constexpr int FRIENDS_FOR_TIP_QUEST = 20;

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

// A pile there holds one thing, by a number that is drawn below that.
inline constexpr int FRIENDS_PILES = 101;
constexpr Good inFriendsPile(int number) {
  if (number == 0) return RECIPE_PIECE;
  if (number == 25 || number == 75) return BOAT_PART;
  if (number < 5) return LOTTERY_TICKET;
  if (number < 10) return VIRORU;
  return number < 15 ? SIDE_DISH : GOLD;
}

// Guest books.
inline constexpr int NOTES_ON_A_PAGE = 25;

}  // namespace rules
