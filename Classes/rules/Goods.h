#pragma once

#include <string>

// Everything that a player can own, earn and pay.
namespace rules {

// The values are the numbers that the amounts on the map have. Parts, recipe pieces and ingredients come in
// several kinds, with a number each: the fourth boat part is BOAT_PART + 3.
enum Good : int {
  NOTHING = -1,
  GOLD = 0,
  EXP = 1,
  SOCIAL_EXP = 2,
  VIRORU = 3,
  REPUTATION = 4,
  PORTION = 5,  // of a dish
  LOTTERY_TICKET = 6,
  GIFT_CARD = 7,
  DIAMOND = 8,
  SIDE_DISH = 9,
  BOAT_PART = 10,
  MASTERY_COUPON = 20,
  TRUCK_PART = 21,
  DRONE_PART = 24,
  RECIPE_PIECE = 27,
  STORE_PART = 48,
  PANTRY_PART = 51,
  INGREDIENT = 60,
  FOOD_BANK_EXP = 200,
  SCROLL = 201,
  POTION = 202,
  BOOK = 203,
  SEASON_POINT = 204,
  VIDEO = 210,       // watched in place of a price
  DECORATION = 300,  // never a number on the map; which one and of what grade is told beside the amount
};

constexpr Good operator+(Good first, int kind) {
  return static_cast<Good>(static_cast<int>(first) + kind);
}

// Requests name one of several kinds by its number from 1 on, and 0 is none.
constexpr int partNumber(Good first, Good part) {
  return part == NOTHING ? 0 : part - first + 1;
}

// What is paid and what is given.
struct Amount {
  Good good = NOTHING;
  int count = 0;
};

// How records name a good: by the player's balance on the server, or by a number of their own.
struct GoodNames {
  Good good;            // of several kinds, the first
  int kinds;            // the balances of several are numbered from 1
  const char* balance;  // empty: it isn't a number, but part of a text such as the storage
  const char* present;  // the element in a present; empty: never sent as one
  int event;            // reward type of an event
  int quest;            // of a daily quest
  int season;           // of the season; the other types there are advantages, nothing that one owns
};

inline constexpr int NO = -1;

// clang-format off
inline constexpr GoodNames GOODS[] = {
    // good,        kinds, balance,              present,            event, quest, season
    {GOLD,           1,  "gold",                "gold",                   1,    1,    0},
    {EXP,            1,  "exp",                 "exp",                    2,   NO,   NO},
    {SOCIAL_EXP,     1,  "socialExp",           "socialExp",              3,   NO,   NO},
    {VIRORU,         1,  "cash",                "cash",                   0,    0,    3},
    {REPUTATION,     1,  "specialPoint",        "",                      NO,   NO,   NO},
    {PORTION,        1,  "",                    "",                      NO,   NO,   NO},
    {LOTTERY_TICKET, 1,  "gacha",               "ticket",                 4,    2,    1},
    {GIFT_CARD,      1,  "giftCard",            "giftCard",              NO,   NO,   NO},
    {DIAMOND,        1,  "diamond",             "diamond",                8,    3,    4},
    {SIDE_DISH,      1,  "",                    "",                      NO,   NO,   NO},
    {BOAT_PART,      10, "boatItem",            "",                      NO,   NO,   NO},
    {MASTERY_COUPON, 1,  "cookingMasterCoupon", "cookingMasterCoupon",    6,   NO,    2},
    {TRUCK_PART,     3,  "truckItem",           "",                      NO,   NO,   NO},
    {DRONE_PART,     3,  "droneItem",           "",                      NO,   NO,   NO},
    {RECIPE_PIECE,   10, "coupon",              "",                      NO,   NO,   NO},
    {STORE_PART,     3,  "cafe.foodStoreItem",  "",                      NO,   NO,   NO},
    {PANTRY_PART,    3,  "cafe.pantryItem",     "",                      NO,   NO,   NO},
    {INGREDIENT,     58, "",                    "",                      NO,   NO,   NO},
    {FOOD_BANK_EXP,  1,  "foodBankExp",         "",                      NO,   NO,   NO},
    {SCROLL,         1,  "scroll",              "scroll",                 9,   NO,    7},
    {POTION,         1,  "potion",              "potion",                10,   NO,    9},
    {BOOK,           1,  "book",                "book",                  11,   NO,   10},
    {SEASON_POINT,   1,  "",                    "",                      NO,   NO,   NO},
    {VIDEO,          1,  "",                    "",                      NO,   NO,   NO},
    {DECORATION,     1,  "",                    "",                       5,   NO,   NO},
};
// clang-format on

inline constexpr GoodNames NO_NAMES{NOTHING, 1, "", "", NO, NO, NO};

// Also for a good that is one kind of several.
constexpr const GoodNames& namesOf(Good good) {
  for (const GoodNames& names : GOODS)
    if (good >= names.good && good < names.good + names.kinds) return names;
  return NO_NAMES;
}

// "cash", "boatItem4"
std::string balanceOf(Good good);

// As requests name it: like the record, whichever floor has it. Of several kinds the number stands in the
// value. "cash", "boatItem"
std::string fieldOf(Good good);

// What a number in a record means: goodOf(&GoodNames::season, 4) is DIAMOND.
constexpr Good goodOf(int GoodNames::*record, int number) {
  for (const GoodNames& names : GOODS)
    if (number >= 0 && names.*record == number) return names.good;
  return NOTHING;
}

}  // namespace rules
