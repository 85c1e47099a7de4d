#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>

#include "Classes/rules/Goods.h"

// What things cost that no data file prices.
namespace rules {

// --- Finishing early, in viroru

// A dish with so much work left. A started minute counts; the second floor (1) is dearer.
std::int64_t priceToFinishDish(int floor, std::int64_t secondsLeft, std::int64_t portions);
// A dish that is sold where it is cooked: what it still has to earn after all costs, in that share of its
// time.
inline constexpr int GOLD_FOR_VIRORU = 1000;
std::int64_t priceToFinishSale(std::int64_t secondsLeft, std::int64_t seconds, std::int64_t profit);
// An upgrade: one viroru for each five minutes begun.
constexpr std::int64_t priceToFinishUpgrade(std::int64_t secondsLeft) {
  return secondsLeft < 1 ? 0 : (secondsLeft - 1) / 300 + 1;
}

// --- A boost is paid in one of three currencies

struct BoostPrice {
  Good currency;
  int usual;
  int inSale;
};
inline constexpr BoostPrice BOOST_PRICES[] = {
    // currency, usual, inSale
    {VIRORU, 20, 10},
    {MASTERY_COUPON, 2, 1},
    {DIAMOND, 2, 1},
};
Amount priceOfBoost(Good currency, bool isSale);

// --- Cooking slots: each oven has four, which open one after the other

inline constexpr int COOKING_SLOTS = 4;
int freeCookingSlots(int floor);
// The number counts from 0.
const Amount& priceOfCookingSlot(int floor, int number);
// The training that its chef needs before it is for sale: the last two of the cafe's ask for some.
constexpr int trainingForCookingSlot(int floor, int number) {
  return floor == 0 || number < 2 ? 0 : 2 * (number - 1);
}

// --- A recipe's next or previous level takes as many mastery coupons as its number says, and one of these

inline constexpr int RECIPE_LEVELS = 7;
inline constexpr Amount RECIPE_LEVEL_PRICES[] = {{DIAMOND, 50}, {VIRORU, 500}, {GOLD, 500'000}};
// A mastered recipe takes gold, any other the rarer currencies.
constexpr bool paysRecipeLevel(Good currency, bool isMastered) {
  return (currency == GOLD) == isMastered;
}

// --- Parts that are missing for an upgrade, in viroru each; some are also sold for diamonds, each for a
// scroll

inline constexpr int PART_PRICE = 30;
inline constexpr int PART_DIAMONDS = 3;

// --- Magic things can be sold

struct Magic {
  Good good;
  int viroru;  // that the player gets for one
  int room;    // with so many the player may take that price instead of a reward
};
inline constexpr Magic MAGIC[] = {
    // good, viroru, room
    {SCROLL, 10, 50},
    {POTION, 10, 50},
    {BOOK, 50, 10},
};
// None for anything else.
constexpr const Magic* magicOf(Good good) {
  const auto* found = std::ranges::find(MAGIC, good, &Magic::good);
  return found == std::end(MAGIC) ? nullptr : found;
}

// --- Mastery coupons are sold in packs

inline constexpr int COUPONS_FOR_GIFT_CARD = 10;

}  // namespace rules
